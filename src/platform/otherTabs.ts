import { createWatched } from '@/core/watched';

// A phone runs the application once. A browser can have it open in several tabs.
export const isTabLeft = createWatched(false);

export const takeTurn = async (_flush: () => Promise<void>) => {};

export const startTabAgain = () => {};

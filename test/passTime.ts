import { act } from '@testing-library/react-native';

/** Moves jest's own clock on, and lets the application do what was due. */
export const passTime = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

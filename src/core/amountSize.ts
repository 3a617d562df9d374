import { textGrowth } from './textGrowth';

// Digits are about this much of their size wide.
const DIGIT_WIDTH = 0.56 * textGrowth;
const sizes = [20, 16, 14, 13];

/** An amount is never cut or wrapped: it steps down in size until it fits the room. */
export const amountSize = (amount: string, room: number, largest = 20): number =>
  sizes.find((size) => size <= largest && DIGIT_WIDTH * size * amount.length <= room) ?? 13;

/**
 * The date of a bill to which a line is added. Until a day is chosen, which is a text, it is the moment at which the bill was
 * begun; and an empty one can lie open over night.
 */
export const dateOfFirstLine = <Chosen>(date: Chosen, linesBefore: readonly unknown[]) =>
  typeof date === 'number' && linesBefore.length === 0 ? Date.now() : date;

export type FieldValue = string | number | null | undefined;

type RequiredCheck = {
  /** The value that was judged last. */
  value: FieldValue;
  hadValue: boolean;
  isEmpty: boolean;
  isShort: boolean;
};

export const UNCHECKED: RequiredCheck = { value: undefined, hadValue: false, isEmpty: false, isShort: false };

/** Nothing for a figure that could not be worked out. */
export const textOf = (value: FieldValue) =>
  value === null || value === undefined || (typeof value === 'number' && !Number.isFinite(value)) ? '' : String(value);

const isFilled = (value: FieldValue) => textOf(value) !== '' && value !== 0;

/**
 * Judges a new value of a required field. A field that never held anything is not yet wrong, and one that is
 * being typed up to its shortest length is not either: only deleting below it counts.
 */
export function checkRequired(last: RequiredCheck, value: FieldValue, shortest?: number): RequiredCheck {
  const text = textOf(value);
  const hadValue = last.hadValue || isFilled(value);
  const isEmpty = value === '' ? last.hadValue || last.isEmpty : last.isEmpty && !isFilled(value);
  let isShort = last.isShort;
  if (shortest) {
    isShort = isFilled(value) ? text.length < shortest && text.length < textOf(last.value).length : hadValue;
  }
  return { value, hadValue, isEmpty, isShort };
}

type Marks = {
  inpValue?: FieldValue;
  showErrorTooltip?: boolean;
  incorrectTooltip?: string;
  maxCharacterCount?: number;
  isRequired?: boolean;
};

const CANNOT_BE_EMPTY = 'cannot be empty';

/** What a field shows of its errors: the callout's text, and whether its counter turns red. */
export function shownError(check: RequiredCheck, field: Marks): { callout?: string; isCounterWrong: boolean } {
  const isCounterWrong = Boolean(field.isRequired && field.maxCharacterCount && check.isShort);
  const isEmpty = field.showErrorTooltip || (check.isEmpty && !field.maxCharacterCount);
  if (isEmpty || isCounterWrong) return { callout: CANNOT_BE_EMPTY, isCounterWrong };
  const isIncorrect = field.incorrectTooltip && textOf(field.inpValue) !== '';
  return { callout: isIncorrect ? field.incorrectTooltip : undefined, isCounterWrong };
}

import { checkRequired, shownError, UNCHECKED, type FieldValue } from './requiredCheck';

const afterValues = (values: FieldValue[], shortest?: number) =>
  values.reduce((check, value) => checkRequired(check, value, shortest), UNCHECKED);

test.each<[string, FieldValue[], { isEmpty?: boolean; isShort?: boolean; shortest?: number }]>([
  ['drawn empty', [''], {}],
  ['emptied', ['a', ''], { isEmpty: true }],
  ['filled again', ['a', '', 'b'], {}],
  ['absent or zero after being emptied', ['a', '', undefined, 0], { isEmpty: true }],
  ['absent after a value', ['a', undefined], {}],
  ['typed up to the shortest length', ['1', '12', '123'], { shortest: 3 }],
  ['deleted below it', ['123', '12'], { shortest: 3, isShort: true }],
  ['typed on from there', ['123', '1', '12'], { shortest: 3 }],
])('a required field %s', (_, values, { shortest, isEmpty = false, isShort = false }) => {
  expect(afterValues(values, shortest)).toMatchObject({ isEmpty, isShort });
});

test('an error is shown where the field has a place for it', () => {
  const emptied = afterValues(['a', '']);
  const short = afterValues(['123', '12'], 3);
  expect(shownError(emptied, {}).callout).toBe('cannot be empty');
  expect(shownError(emptied, { maxCharacterCount: 5 }).callout).toBeUndefined();
  expect(shownError(short, { isRequired: true }).callout).toBeUndefined();
  expect(shownError(short, { isRequired: true, maxCharacterCount: 3 })).toEqual({
    callout: 'cannot be empty',
    isCounterWrong: true,
  });
  expect(shownError(UNCHECKED, { inpValue: '', incorrectTooltip: 'Wrong' }).callout).toBeUndefined();
  expect(shownError(UNCHECKED, { inpValue: 'x', incorrectTooltip: 'Wrong' }).callout).toBe('Wrong');
});

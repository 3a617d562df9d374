import { typedNumber, type NumberRules } from './typedNumber';

test.each<[text: string, taken: string, rules?: NumberRules]>([
  ['12,45,86,350.75', '124586350.75'],
  [' ₹ 1,200 ', '1200'],
  ['Rs. 1,200.50/-', '1200.50'],
  ['12.', '12.'],
  ['.5', '.5'],
  ['-5', '5'],
  ['-5', '-5', { isSigned: true }],
  ['-', '-', { isSigned: true }],
  ['5-', '5', { isSigned: true }],
  ['12.999', '12.99', { decimals: 2 }],
  ['12.99', '12', { decimals: 0 }],
  ['1,20,000', '120000', { maxCharacterCount: 6 }],
  ['+91 98123 45678', '9812345678', { decimals: 0, maxCharacterCount: 10 }],
  ['098123 45678', '9812345678', { maxCharacterCount: 10 }],
  ['0091-9812345678', '9812345678', { maxCharacterCount: 10 }],
  ['Mob. 91 98123-45678', '9812345678', { maxCharacterCount: 10 }],
  ['9112345678', '9112345678', { maxCharacterCount: 10 }],
  ['0012', '0012', { decimals: 0 }],
  ['98123.45678', '9812345678', { maxCharacterCount: 10 }],
])('"%s" is taken as "%s"', (text, taken, rules = {}) => {
  expect(typedNumber(text, '', rules)).toBe(taken);
});

test.each<[before: string, text: string, rules: NumberRules]>([
  ['1234', '12.34', { decimals: 0 }],
  ['1234.50', '12.34.50', {}],
  ['12.34', '12.534', { decimals: 2 }],
  ['110001', '1100091', { maxCharacterCount: 6 }],
  ['9112345678', '91123456780', { maxCharacterCount: 10 }],
])('a slip of the finger leaves "%s" as it was', (before, text, rules) => {
  expect(typedNumber(text, before, rules)).toBe(before);
});

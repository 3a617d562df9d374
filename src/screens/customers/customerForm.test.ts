/*
 * Pins down the rules of the customer form that are easy to break unnoticed: how a search text is
 * sorted into name or number, which entries are refused, how an address is joined and which
 * details count as known. The functions are called directly, without rendering a form.
 */
import { Customer } from '@/store/customer';

import { ageText, detailSections, findProblem, fromAddress, newCustomer } from './customerForm';

const filledWith = (customer_name: string) => {
  const { customer_name: name, customer_mobile_number: number } = newCustomer({ initiallyFilledInfo: { customer_name } });
  return { name, number };
};

// '24x7 Medicals' shows the limit of the rule: the leading digit alone decides, so the whole text
// lands in the number. The blank text fills neither field.
test.each([
  ['Asha Rao', 'Asha Rao', undefined],
  ['9812345678', undefined, '9812345678'],
  [' +91 98123', undefined, '98123'],
  ['098123 45678', undefined, '9812345678'],
  ['24x7 Medicals', undefined, '24x7 Medicals'],
  ['  ', undefined, undefined],
])('whoever searched for "%s" in vain starts with the name %s and the number %s', (text, name, number) => {
  expect(filledWith(text)).toEqual({ name, number });
});

test('a customer needs a name, a number where the business asks for it, and a whole GSTIN if a business has one', () => {
  // The same five-character GSTIN passes for a private person and fails for a business, while a
  // business without one passes.
  const asha = { ...Customer(), customer_name: 'Asha' };
  expect(findProblem({ ...asha, customer_name: ' ' }, false)).toBe('Please fill Customer Name');
  expect(findProblem(asha, true)).toBe('Please fill Customer Mobile Number');
  expect(findProblem({ ...asha, customer_gstin: '27AAX' }, false)).toBeUndefined();
  expect(findProblem({ ...asha, customer_gstin: '27AAX', customer_is_business: true }, false)).toBe('Please fill valid GSTIN');
  expect(findProblem({ ...asha, customer_is_business: true }, false)).toBeUndefined();
});

test("a distributor's customer has one address out of two lines; an emptied line leaves no comma", () => {
  // 'old' reveals the source: the distributor's result ignores `address_line`, the retailer's uses
  // nothing else.
  const address = { address_line: 'old', customer_address_line_1: '12 Mall Road', customer_address_line_2: 'Aminabad' };
  expect(fromAddress(address, false).customer_address).toBe('12 Mall Road, Aminabad');
  expect(fromAddress({ ...address, customer_address_line_1: ' ' }, false).customer_address).toBe('Aminabad');
  expect(fromAddress(address, true).customer_address).toBe('old');
});

test('only known details are shown: no age of months alone, no discount of 0, but credit until the month ends', () => {
  expect(ageText({ customer_age_in_years: 25, customer_age_in_months: 3 })).toBe('25 Years 3 Months');
  expect(ageText({ customer_age_in_years: 0, customer_age_in_months: 5 })).toBeUndefined();
  const sections = detailSections({ ...Customer(), credit_days: 0 }, false);
  // Keeps only labelled entries that have a value, so an empty array means that nothing is known.
  const valuesOf = (drawer: string) =>
    sections
      .find((section) => section.drawer === drawer)!
      .entries.flatMap((entry) => (typeof entry === 'object' ? (entry.value ?? []) : []));
  expect(valuesOf('credit')).toEqual(['0']);
  expect(valuesOf('discount')).toEqual([]);
});

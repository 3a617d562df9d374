/*
 * Checks the rules of the registration form without drawing a screen: which message comes first,
 * which e-mail addresses pass, what the form starts with and what is sent. The state comes from
 * the real store, and the branch case lays its own business over a copy of it. The shown form of a
 * business name is tested here too.
 */
import { store } from '@/store';

import { titleOfBusiness } from './businessName';
import { findProblem, isEmail, newBusiness, startForm } from './registerForm';

/**
 * The spaces around the name and the e-mail are there on purpose: the form must pass with them,
 * and the request must come without them. The pin code begins with 0, which would be lost if it
 * became a number.
 */
const good = {
  business_name: ' Asha Medicos ',
  business_owners_name: 'Asha',
  business_user_email: ' asha@shop.in ',
  business_pin_code: '011001',
  business_referral_code: 'R7',
};

// Three of the cases spoil two fields at once, so they also fix the order in which problems are
// reported.
test.each([
  [{}, undefined],
  [{ business_name: ' ', business_owners_name: '' }, 'Please enter your Full Business Name'],
  [{ business_owners_name: ' ', business_user_email: '' }, 'Please enter Business Owners Name'],
  [{ business_user_email: 'asha@shop', business_pin_code: '' }, 'Please Add Email ID Correctly'],
  [{ business_pin_code: '' }, 'Please add Business Pin Code'],
  [{ business_pin_code: '11001' }, 'Please add Valid Pin Code having 6 digits'],
])('%o: %s', (change, problem) => {
  expect(findProblem({ ...good, ...change })).toBe(problem);
});

test('e-mail addresses', () => {
  const right = ['a.b-c_1@x-y.co.in', 'a@b.info'];
  // The endings `c` and `store` miss the range of two to four characters, and `$` without the `m`
  // flag does not overlook a final line break.
  const wrong = ['', 'a@b.c', 'a@b.store', 'a@b', 'a b@c.in', 'a+b@c.in', 'अ@b.in', 'a@b.in\n'];
  expect([...right, ...wrong].filter(isEmail)).toEqual(right);
});

/**
 * Copies each level it changes, so the store's own state stays as it was.
 */
const withBusiness = (business: object, business_user: object) => {
  const state = store.getState();
  return {
    ...state,
    business: {
      ...state.business,
      business: { ...state.business.business, ...business },
      business_user: { ...state.business.business_user, ...business_user },
    },
  };
};

test('a branch takes its owner from the open business, and texts are sent as texts', () => {
  expect(startForm(store.getState())).toMatchObject({ isBranch: false, initial: { business_user_email: '' } });
  const state = withBusiness(
    { business_id: 4 },
    { business_user_name: 'Asha', business_user_email: 'a@b.in', business_user_mobile_number: 9000000001 },
  );
  expect(startForm(state)).toMatchObject({
    isBranch: true,
    initial: { business_name: '', business_owners_name: 'Asha', business_user_email: 'a@b.in' },
  });
  expect(newBusiness(good, 'Distributor', state)).toMatchObject({
    business_name: 'Asha Medicos',
    business_user_email: 'asha@shop.in',
    business_pin_code: '011001',
    business_type: 'Distributor',
    mobile_number: '9000000001',
    business_user_language_id: 1,
  });
});

test.each([
  ['m.k. medicos', 'M K Medicos'],
  ["ASHA'S 24x7 PHARMACY", 'Ashas 24 X 7 Pharmacy'],
  ['श्री गणेश मेडिकल', 'श्री गणेश मेडिकल'],
  ['', ''],
])('"%s" is shown as "%s"', (name, title) => {
  expect(titleOfBusiness(name)).toBe(title);
});

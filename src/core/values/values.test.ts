import {
  INR,
  checkValidField,
  customMoment,
  formatStringFromCount,
  getDateFromYYYYMMDD,
  getDateStampFromYYYYMMDD,
  getInitialLetters,
  getNameInitials,
  getNumberOfPacksText,
  getQtyAndFreeQtyConsideringScheme,
  getRandomBGAndTextColor,
  getRandomColor,
  getUpiIdFromScannedData,
  isPermissionAllowed,
  isPermissionGroupVisible,
  isPermissionSubGroupVisible,
  numberWithCommas,
  readPrintedDate,
  removeUnderScoresFromSearchText,
  roundOffDecimals,
  toNumber,
  toTitleCase,
} from '.';

let mockPermissions = {};
jest.mock('@/store', () => ({ store: { getState: () => ({ userPermissions: mockPermissions }) } }));

test('INR writes Indian groups, rounds a half away from zero and shows nothing for nothing', () => {
  const cases: [ReturnType<typeof INR>, string | undefined][] = [
    [INR(), '₹0.00'],
    [INR(null), undefined],
    [INR('  '), undefined],
    [INR(Number.NaN), undefined],
    [INR(-1234.5), '-₹1,234.50'],
    [INR(-0.004), '₹0.00'],
    [INR(-0), '₹0.00'],
    [INR(5, 0), '₹5'],
    [INR(999.995), '₹1,000.00'],
    [INR(99999.5, 0), '₹1,00,000'],
    [INR('12.5 kg'), '₹12.50'],
    [INR(0.0000004, 3), '₹0.000'],
    [INR(10_000_000), '₹1,00,00,000.00'],
    [INR(1234567890123.45), '₹12,34,56,78,90,123.45'],
    [INR(1e21, 0), '₹1,00,00,00,00,00,00,00,00,00,000'],
  ];
  expect(cases.map(([text]) => text)).toEqual(cases.map(([, expected]) => expected));
});

test.each([
  [2.345, 2, 2.35],
  [1.005, 2, 1],
  [2.675, 2, 2.67],
  [0.125, 2, 0.13],
  [-0.125, 2, -0.13],
  [-0.001, 2, 0],
  ['7.10', 2, 7.1],
  [70368744177664.02, 2, 70368744177664.02],
  [undefined, 2, Number.NaN],
  ['abc', 0, Number.NaN],
  ['2.5', 0, 2],
  [3.5, 0, 4],
  [0.5, 0, 0],
  [2.499, 0, 2],
  [2.504, 0, 2],
  [3.504, 0, 4],
  [3.497, 0, 3],
  [109.96 - 73.5 + 19.04, 0, 56],
  [8.4951, 0, 8],
  [7.45, 0, 7],
  [-2.5, 0, -2],
  [-3.5, 0, -4],
  [-3.497, 0, -4],
])('roundOffDecimals(%p, %p) is %p', (value, decimals, expected) => {
  expect(roundOffDecimals(value, decimals)).toBe(expected);
});

test('numbers are read from text, and counts are written out', () => {
  expect([toNumber('12.7'), toNumber('12.7', true), toNumber('abc'), toNumber('abc', false, true), toNumber(null)]).toEqual([
    12,
    12.7,
    undefined,
    0,
    0,
  ]);
  expect([numberWithCommas(1234567), numberWithCommas(999), numberWithCommas('-1000')]).toEqual(['1,234,567', '999', '-1,000']);
  expect([1, '2', 'x'].map((count) => formatStringFromCount('Active Login', count))).toEqual([
    'Active Login',
    'Active Logins',
    'Active Login',
  ]);
  expect([0, 1, -1, 2.5].map(getNumberOfPacksText)).toEqual(['', '1  pack', '-1  pack', '2.5 packs']);
});

test('checkValidField tests for content, a leading number or the date form', () => {
  expect([0, '', ' ', null, undefined].map((value) => checkValidField(value))).toEqual([true, false, false, false, false]);
  expect(['12abc', 'abc'].map((value) => checkValidField(value, 'numeric'))).toEqual([true, false]);
  expect(['2024-01-05', '2024-1-05', '2024-01-05-x', '2024-01'].map((value) => checkValidField(value, 'date'))).toEqual([
    true,
    false,
    true,
    false,
  ]);
});

test.each([
  ['2024-01-05', '05-Jan-2024'],
  ['2024-09-15 10:30:00', '15-Sep-2024'],
  ['2023-02-30', '02-Mar-2023'],
  ['0999-01-01', undefined],
  ['2024-13-01', undefined],
  ['05-01-2024', undefined],
  ['', undefined],
])('%p is shown as %p', (text, expected) => {
  expect(getDateFromYYYYMMDD(text)).toBe(expected);
});

test('dates are local calendar days', () => {
  expect(getDateStampFromYYYYMMDD('2024-01-05')).toEqual(new Date(2024, 0, 5));
  expect(customMoment('2024-01-05')?.toDate()).toEqual(new Date(2024, 0, 5));
  expect(customMoment('')).toBeNull();
});

test('names become initials and titles', () => {
  expect(['city', 'c', '', 'हिन्दी'].map(getInitialLetters)).toEqual(['CI', 'C', null, 'हि']);
  expect(['City Medical Store', 'city medical', 'city', ' city', ''].map(getNameInitials)).toEqual(['CM', 'cm', 'CI', 'c', '']);
  expect(toTitleCase('MRP of SYRUP (NEW)')).toBe('Mrp Of Syrup (New)');
  expect(removeUnderScoresFromSearchText('__cash_and__bank_')).toBe('cash and bank');
});

test('random colours keep what was asked for', () => {
  expect(getRandomColor({ saturation: 45, lightness: 60 })).toMatch(/^hsl\(\d{1,3}, 45%, 60%\)$/);
  const [background, text] = getRandomBGAndTextColor();
  expect(background.replace('90%)', '25%)')).toBe(text);
});

test.each([
  ['upi://pay?pa=shop.name_1-a@ok.bank1&pn=Shop', 'shop.name_1-a@ok.bank1'],
  ['UPI://PAY?PN=Shop&PA=Shop%40bank', 'Shop@bank'],
  ['upi://pay?spa=other@bank&pa=shop@bank', 'shop@bank'],
  ['upi://pay?pa=shop@bank!x', null],
  ['upi://pay?pa=shop+two@bank', null],
  ['upi://pay?pa=shop%4', null],
  ['upi://pay?pa=&pn=a@b', null],
  ['8901030865275', null],
])('the payee of %p is %p', (data, address) => {
  expect(getUpiIdFromScannedData({ data })).toBe(address);
});

test.each([
  [10, 1, 'f', 25, 25, 2],
  [10, 1, 'fh', 25, 25.5, 2.5],
  [10, 1, 'fh', 14, 14.5, 1.5],
  [10, 1, 'fh', 9, 9.5, 0.5],
  [10, 1, 'fh', 5, 5.5, 0.5],
  [10, 1, 'fh', 4, 4, 0],
  [10, 1, 'fhq', 3, 3.75, 0.25],
  [10, 1, 'fhq', 2, 2, 0],
  [10, 2, 'fhq', 12, 12.5, 2.5],
  [3, 1, 'fhq', 7, 7.75, 2.25],
  [3, 1, 'fh', 7, 7, 2],
  [10, 1, 'other', 10, 10, 0],
  [10, 0.2, 'fh', 15.7, 15.7, 0.3], // adds up to 16, not to a trace above it
  [0, 1, 'fh', 15, 15, 7], // without a scheme quantity there is no scheme: as typed
])('scheme %p+%p of type %s makes %p into %p and %p free', (quantity, free, sale_scheme_type, typed, qty, free_qty) => {
  const scheme = { temp_transaction_scheme_quantity: quantity, temp_transaction_scheme_free_quantity: free };
  const settings = { add_scheme_wrt_sale_qty: true, sale_scheme_type };
  expect(getQtyAndFreeQtyConsideringScheme(typed, 7, scheme, settings)).toEqual({ qty, free_qty });
  expect(getQtyAndFreeQtyConsideringScheme(typed, 7, scheme, {})).toEqual({ qty: typed, free_qty: 7 });
});

test('permissions refuse only what is refused', () => {
  mockPermissions = { user_permissions_object: {}, user_permissions: [] };
  expect([isPermissionAllowed('sale_view'), isPermissionGroupVisible('Sales')]).toEqual([true, true]);

  mockPermissions = {
    user_permissions_object: { sale_view: false },
    user_permissions: [
      {
        permission_group: 'Sales',
        permissions: [
          { permission_mapping: 'sale_view', is_permitted: false },
          { permission_mapping: 'sale_add', is_permitted: true },
        ],
      },
      { permission_group: 'Empty', permissions: [] },
    ],
  };
  expect([isPermissionAllowed('sale_view'), isPermissionAllowed('stock_view')]).toEqual([false, true]);
  expect(['Sales', 'Empty', 'Other'].map(isPermissionGroupVisible)).toEqual([false, false, true]);
  expect(['sale_view', 'sale_add', 'x'].map((key) => isPermissionSubGroupVisible('Sales', key))).toEqual([false, true, false]);
});

test.each([
  ['03/04/2024', 'DD/MM/YYYY', '2024-04-03'],
  ['3.4.24', 'DD.MM.YY', '2024-04-03'],
  ['05/27', 'MM/YY', '2027-05-01'],
  ['05/2027', 'MM/YYYY', '2027-05-01'],
  ['MAY-27', 'MMM-YY', '2027-05-01'],
  [' 3-apr-2024 ', 'DD-MMM-YYYY', '2024-04-03'],
  ['31/02/2024', 'DD/MM/YYYY', undefined],
  ['13/27', 'MM/YY', undefined],
  ['15/03/2024', 'DD/MM/YY', undefined],
  ['soon', 'MM/YY', undefined],
  ['05/27', null, undefined],
])('a bill with %j, read as %j, means %j', (text, pattern, day) => expect(readPrintedDate(text, pattern)).toBe(day));

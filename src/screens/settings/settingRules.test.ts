/*
 * Checks the rules behind the settings screens as plain functions, with nothing rendered and no
 * back end: the columns of an invoice, the sale settings, the number series and the strokes of a
 * signature. Small builders make the input, and each test compares the whole result or the part
 * that the rule decides.
 */
import type { SettingEntry } from '@/api/settings';

import { chooseWay, columnName, InvoiceColumnOptions, putOnInvoice, sortColumns } from './invoice/columns';
import { pathOf, upright } from './invoice/signature/strokes';
import { readSequence, tickRow, typeInRow } from './numbers/seriesRows';
import { chooseLabel, chooseValue, withHeadings } from './sales/saleSettings';

/**
 * These must equal the ids that the rules compare with; 3, used below, is neither.
 */
const [RETAILER, DISTRIBUTOR] = [1, 2];
/**
 * A misspelt member gives undefined, which the `!` hides from the type checker, so the test breaks
 * where the column is used.
 */
const column = (member: string) => InvoiceColumnOptions.find(({ valueBindKey }) => valueBindKey === member)!;

describe('columns of the invoice', () => {
  test('each kind of business has its own; fixed ones stay, and the store link is there until it is removed', () => {
    const names = (business_type_id: number) => {
      const { current, addable } = sortColumns({}, business_type_id);
      // The second figure counts the columns on the invoice together with those that can still be
      // added.
      return [current.map((entry) => columnName(entry, {})), current.length + addable.length];
    };
    expect(names(RETAILER)).toEqual([['Sale Quantity in Units', 'Mrp in Units', 'Amount wrt MRP', 'Online Store Link'], 19]);
    expect(names(DISTRIBUTOR)).toEqual([['Sale Quantity in Units', 'Amount wrt PTR', 'Online Store Link'], 20]);
    expect(names(3)).toEqual([[], 0]);
  });

  const savings = column('invoice_ret_show_customer_savings');
  // The changes double as the settings that are read back. Putting the savings on the invoice
  // without choosing a way gives the same name as way 2.
  test.each([
    [putOnInvoice(savings, true), ' In Amt & %'],
    [chooseWay(savings, 0), ' in Percent'],
    [chooseWay(savings, 1), ' in Amount'],
    [chooseWay(savings, 2), ' In Amt & %'],
  ])('savings with %j are on the invoice as "Customer Savings%s"', (changes, suffix) => {
    expect(sortColumns(changes, RETAILER).current).toContain(savings);
    expect(columnName(savings, changes)).toBe(`Customer Savings${suffix}`);
  });

  test('adding and removing changes one member, and the link its opposite; quantity takes the MRP along', () => {
    expect(putOnInvoice(column('invoice_show_hsn_code'), true)).toEqual({ invoice_show_hsn_code: true });
    // This member says that the link is removed, so taking it off the invoice sets true.
    expect(putOnInvoice(column('invoice_remove_online_store_link'), false)).toEqual({ invoice_remove_online_store_link: true });
    expect(putOnInvoice(savings, false)).toEqual({
      invoice_ret_show_customer_savings: false,
      invoice_ret_show_customer_savings_in_percent: false,
    });
    // One choice writes both members, so quantity and MRP stay in the same unit.
    expect(chooseWay(column('invoice_ret_is_qty_in_packs'), 1)).toEqual({
      invoice_ret_is_qty_in_packs: false,
      invoice_ret_is_mrp_in_packs: false,
    });
  });
});

describe('sale settings', () => {
  // All entries share these options, which works because marking copies them. "No" has no
  // `is_selected`, which counts as not chosen.
  const options = [
    { label: 'Yes', value: 1, is_selected: true },
    { label: 'No', value: 0 },
  ];
  const entry = (section: string, header: string, only?: 'retailer' | 'distributor'): SettingEntry => ({
    section: { name: section },
    header,
    options,
    is_visible_for_retailer: only !== 'distributor',
    is_visible_for_distributor: only !== 'retailer',
  });
  // The first and third have the same section and title but are separate objects, and an entry for
  // distributors stands between them.
  const entries = [entry('A', 'One'), entry('B', 'Two', 'distributor'), entry('A', 'One'), entry('C', 'Three', 'retailer')];
  const chosen = (changed: SettingEntry[]) => changed.map((each) => each.options?.find(({ is_selected }) => is_selected)?.label);

  test('a heading stands where the section changes among what is shown', () => {
    const headings = (type: number) => withHeadings(entries, type).map(({ heading }) => heading);
    // Hidden entries are dropped before sections are compared. For a retailer the two of "A"
    // become neighbours and share a heading; for a distributor "B" parts them, so "A" is named
    // twice.
    expect(headings(RETAILER)).toEqual(['A', undefined, 'C']);
    expect(headings(DISTRIBUTOR)).toEqual(['A', 'B', 'A']);
  });

  test('a list changes its own setting, the drawer every one of that title', () => {
    // `chooseValue` looks for the very object, so the entry has to come from the list itself; the
    // value 0 is matched like any other.
    expect(chosen(chooseValue(entries, entries[0], options[1]))).toEqual(['No', 'Yes', 'Yes', 'Yes']);
    expect(chosen(chooseLabel(entries, entries[0], options[1]))).toEqual(['No', 'Yes', 'No', 'Yes']);
  });
});

test.each([
  ['007', 7],
  ['12a', 12],
  ['-3', -3],
  ['', null],
  ['abc', null],
])('the sequence "%s" is %s', (text, number) => {
  expect(readSequence(text)).toBe(number);
});

test('typing into a series ticks it, and leaves the others as they are', () => {
  const rows = [{ name: 'Sale' }, { name: 'Return', is_selected: true }];
  // Emptying the prefix is typing too, and ticks the row.
  expect(typeInRow(rows, 0, { prefix_value: '' })).toEqual([{ name: 'Sale', prefix_value: '', is_selected: true }, rows[1]]);
  expect(tickRow(rows, 1)[1].is_selected).toBe(false);
});

// Each point [x, y] becomes [y, width - x]: [100, 300] turns into [300, 100 - 100], which is [300,
// 0].
test('what was signed from top to bottom reads from left to right', () => {
  // Down the right edge of a canvas 100 wide: along the upper edge of the picture.
  expect(
    upright(
      [
        [
          [100, 0],
          [100, 300],
        ],
      ],
      100,
    ),
  ).toEqual([
    [
      [0, 0],
      [300, 0],
    ],
  ]);
  // A path that merely moves to a point draws nothing, hence the short line of 0.1.
  expect(pathOf([[5, 6]])).toBe('M5 6l0.1 0');
});

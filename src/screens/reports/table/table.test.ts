/*
 * Checks the way from a reply to a laid-out table: which rows it gives, how many lines a text
 * takes and where each row lies. The expected numbers follow from the layout's constants and
 * change with them.
 */
import { linesOf, placeRows, rowAt } from './layout';
import { generateTableData } from './tableRows';

const columns = ['Name', 'Amount'].map((header) => ({ header, column_name: header }));

test('a flat reply has its figures first, a grouped one a table for each section, one without lists nothing', () => {
  const data = [
    ['A', 0],
    ['B', null],
  ];
  // In a flat reply even an empty `stats` list gives a row of figures; in a section it gives none.
  expect(generateTableData({ data_columns: columns, data, stats: [] })).toEqual([
    { values: [], stats: [], isStats: true },
    { values: ['Name', 'Amount'], isTableHeader: true },
    { values: ['A', 0], isBottomRow: false },
    { values: ['B', null], isBottomRow: true },
  ]);
  expect(generateTableData({ data_columns: columns, data })[0].isTableHeader).toBe(true);

  const sections = generateTableData({
    accordion_columns: columns,
    accordion: [
      { header: ['One'], data: [['x']] },
      { header: ['Two', 2, 'too many'], stats: [{ l: 'Sum', v: 3 }] },
    ],
  });
  // The empty lists are the sections' title rows, as this reply has no `data_columns`. A section's
  // header is cut or filled up to the two accordion columns.
  expect(sections.map(({ values, stats }) => stats?.[0].l ?? values)).toEqual([
    ['Name', 'Amount'],
    ['One', undefined],
    [],
    ['x'],
    ['Name', 'Amount'],
    ['Two', 2],
    'Sum',
    [],
  ]);
  for (const reply of [{}, { data }, { data_columns: columns }, { accordion: [{}], data_columns: columns, data }]) {
    expect(generateTableData(reply)).toEqual([]);
  }
});

test.each([
  ['30 Dec 2026', 1],
  ['MORVIDANE 100MG TABLET', 2],
  ['Shree Venkateswara Medicals and General Stores', 4],
  ['Supercalifragilisticexpialidocious', 2],
  ['', 1],
])('a cell of the usual width breaks %j into %i lines', (text, lines) => {
  // The room is 120 less 4 on either side, at text size 12. Up to 12 letters pass as one line
  // unmeasured, since 12 × 760 is 9120 of 9333.
  expect(linesOf(text, (112 / 12) * 1000)).toBe(lines);
});

test('rows lie below each other, a long name makes its own taller, and each height finds its row', () => {
  const rows = [{ values: ['Short'] }, { values: [5, 'MORVIDANE 100MG TABLET'] }, { values: ['Last'] }];
  const { places, height } = placeRows(rows, 1);
  // Two lines take 2 × 18 + 16 = 52. One line would take 34 and is raised to the least height of
  // 40.
  expect(places).toEqual([
    { top: 0, height: 40 },
    { top: 40, height: 52 },
    { top: 92, height: 40 },
  ]);
  expect(height).toBe(132);
  // Columns grow with the text: nothing in them needs more lines.
  expect(placeRows(rows, 1.5).places.map((place) => place.height)).toEqual([43, 70, 43]);
  // A row's lower edge belongs to the next row: 40 finds row 1. Beyond the end the last row is
  // found.
  expect([0, 39, 40, 91, 92, 9999].map((at) => rowAt(places, at))).toEqual([0, 0, 1, 1, 2, 2]);
});

import { membersText } from './requestText';

test('a request reads as any other JSON text, also when it is made anew with one changed line', () => {
  const kept = Object.freeze({ name: 'Crocin "650"', batches: [], rate: -0, note: undefined, day: new Date(0) });
  const request = (lines: unknown[]) => ({
    lines,
    '"': [undefined, null, NaN, () => 1, 'ß\n'],
    day: new Date(0),
    none: undefined,
    last: [[kept], []],
  });
  for (const lines of [[kept, { qty: 1 }], [kept, { qty: 2 }], [], [kept, kept]]) {
    expect(`{${membersText(request(lines))}}`).toBe(JSON.stringify(request(lines)));
  }
});

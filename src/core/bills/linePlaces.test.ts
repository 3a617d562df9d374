import { followLines, placeOf, withoutLine } from './linePlaces';

test('a line is found after deletions above it and changes in it, and not once it is gone', () => {
  const [one, two, three] = [{ name: 'one' }, { name: 'two' }, { name: 'three' }];
  const changed = { name: 'two' };
  const again = { name: 'two' };
  followLines([one, two, three], [one, changed, three]);
  followLines([one, changed, three], [changed, three]);
  followLines([changed, three], [again, three]);

  expect(placeOf([again, three], two)).toBe(0);
  expect(withoutLine([again, three], two)).toEqual([three]);
  expect(placeOf([three], two)).toBe(-1);
  expect(withoutLine([three], two)).toEqual([three]);
});

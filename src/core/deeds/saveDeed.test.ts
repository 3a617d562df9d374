import type { APIResponse } from '@/api/fetchAPI';
import { disk } from '@test/disk';

import type { DeedParty } from './openDeeds';

jest.mock('@/platform/keyValueStore', () => require('@test/disk'));
let mockKeys = 0;
jest.mock('@/platform/random', () => ({ randomUUID: () => `key ${(mockKeys += 1)}` }));

type Answer = 'left' | 'right' | undefined;
type Row = { id?: number; name: string; amount: number; pays?: string; as_read?: object };
type Reply = { id: number; as_read: object };
/** Or the user was logged out elsewhere, has lost a right, or goes on past doubts, or the server is just starting. A `look` is for what was saved. */
type Loss = 'answer' | 'request' | 'session' | 'right' | 'path' | 'doubts' | 'look' | 'look right' | undefined;

type Setting = { canLook?: boolean; isWhole?: true; answer?: (text: string) => Answer };

/** A back end that knows a repeated request by its key, and perhaps no way to look for what was saved; and a phone that can be started anew. */
function shop({ canLook = true, isWhole, answer }: Setting = {}) {
  disk.clear();
  const rows: (Row | undefined)[] = [];
  const known = new Map<string, { text: string; id: number }>();
  const losses: Loss[] = [];
  const asked: string[] = [];
  const corrected = new Set<unknown>();
  const answers: Answer[] = [];
  const lost = { statusCode: 500, message: 'x: No Internet Connection', data: {} } as APIResponse<Reply>;
  const ok = (id: number): APIResponse<Reply> => ({ statusCode: 200, message: '', data: { id, as_read: {} } });
  const answering = (carryOut: () => APIResponse<Reply>) => {
    const loss = losses.shift();
    if (loss === 'request') return lost;
    if (loss === 'session') return { ...lost, statusCode: 409 };
    if (loss === 'right') return { ...lost, statusCode: 403 };
    if (loss === 'path') return { ...lost, statusCode: 404 };
    if (loss === 'doubts')
      return { ...lost, statusCode: 501, answer: 'continue' as const, data: { as_read: { is_asked: true } } };
    const reply = carryOut();
    return loss === 'answer' ? lost : reply;
  };

  let phone: { deeds: typeof import('./saveDeed'); questions: typeof import('../userQuestion') };
  const start = () => {
    jest.resetModules();
    phone = { deeds: require('./saveDeed'), questions: require('../userQuestion') } as typeof phone;
    jest.spyOn(phone.questions, 'askUser').mockImplementation(async ({ text }) => {
      asked.push(text);
      return answer ? answer(text) : answers.shift();
    });
  };
  start();

  const words: (string | undefined)[] = [];
  const save = async (form: string, name: string, amount: number, isShown = true, pays?: string, party?: DeedParty) => {
    const reply = await phone.deeds.saveDeed<Row, Reply>(
      form,
      {
        kind: 'payment',
        isWhole,
        lineOf: (row) => `₹${row.amount}`,
        isSame: (sent, typed) => sent.pays !== undefined && sent.pays === typed.pays,
        party,
        add: async (row, { key }) =>
          answering(() => {
            const text = JSON.stringify(row);
            if ('overwrite_warning' in row) expect(row.as_read).toEqual({ is_asked: true });
            const first = known.get(key);
            if (first && first.text !== text) throw new Error('The key belongs to another request');
            const id = first?.id ?? rows.push({ ...row });
            known.set(key, { text, id });
            return ok(id);
          }),
        read: async ({ id }) => {
          if (losses[0] === 'look' && losses.shift()) return lost;
          if (losses[0] === 'look right' && losses.shift()) return { ...lost, statusCode: 403 };
          if (!canLook) return { ...lost, statusCode: 404 };
          const row = rows[id! - 1];
          return row ? { ...ok(id!), data: row } : { statusCode: 500, message: 'It is gone', data: {} };
        },
        change: async ({ id }, { as_read, ...row }) => {
          corrected.add(as_read);
          return answering(() => {
            rows[id! - 1] = row;
            return ok(id!);
          });
        },
      },
      { name, amount, pays },
      () => isShown,
    );
    words.push(reply.asSent?.word);
    return reply.statusCode;
  };
  const names = () => rows.flatMap((row) => row?.name ?? []);
  return { rows, losses, asked, words, corrected, answers, start, save, names };
}

test.each<[string, string[], Loss[], string[]]>([
  ['saved at once', ['A'], [], ['A']],
  ['again as it was', ['A', 'A'], ['answer'], ['A']],
  ['corrected', ['A', 'B'], ['answer'], ['B']],
  ['corrected twice, as the question got no answer either', ['A', 'B', 'C'], ['answer', 'answer'], ['C']],
  ['corrected twice, as the answer to the change was lost', ['A', 'B', 'C'], ['answer', undefined, 'answer'], ['C']],
  ['corrected on a line that loses every third answer', ['A', 'B', 'B'], ['answer', undefined, 'look', 'answer'], ['B']],
  ['corrected after a log-out elsewhere', ['A', 'B', 'B'], ['answer', 'session'], ['B']],
  ['corrected, as the first had never arrived and is refused by now', ['A', 'B'], ['request', 'right'], ['B']],
  ['corrected while the server was starting', ['A', 'B', 'B'], ['answer', 'path'], ['B']],
  ['corrected after it was doubted', ['A', 'B'], ['doubts', 'answer'], ['B']],
  ['corrected, and the first had never arrived', ['A', 'B'], ['request'], ['B']],
  ['corrected, and it may not be looked for', ['A', 'B'], ['answer', undefined, 'look right'], ['B']],
  ['corrected back, as the answer to the change was lost', ['A', 'B', 'A'], ['answer', undefined, 'answer'], ['A']],
])('on an open form there is one record, as it was typed last: %s', async (_, typed, losses, expected) => {
  for (const [isStartedAnew, canLook] of [
    [false, true],
    [true, true],
    [false, false],
  ]) {
    const { save, names, asked, corrected, start, ...more } = shop({ canLook });
    more.losses.push(...losses);
    for (const name of typed) {
      await save('form', name, 400);
      // A bill keeps its name over a new start; it is open again.
      if (isStartedAnew) start();
    }
    expect(names()).toEqual(expected);
    expect(asked).toEqual([]);
    // By that a lost correction is known again.
    if (!isStartedAnew) expect(corrected.size).toBeLessThan(2);
  }
});

/** Numbers from 0 to 1 that are the same in each run. */
function seeded(seed: number) {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

const whole = { isWhole: true } as const;

test.each<[string, { isWhole?: true }, Answer, string[], number]>([
  ['the same, whose typed fields follow', {}, 'right', ['B'], 200],
  ['the same, which makes sense only as it was sent', whole, 'right', ['A'], 200],
  ['another one', whole, 'left', ['A', 'B'], 200],
  ['no answer', whole, undefined, ['A'], 500],
])('the form was left, and the same is typed again: asked once; %s', async (_, kind, answer, expected, status) => {
  for (const isStartedAnew of [false, true]) {
    const { save, names, asked, words, start, losses, answers } = shop(kind);
    losses.push('answer');
    await save('left', 'A', 400);
    if (isStartedAnew) start();
    await save('other', 'C', 70);
    expect(asked).toEqual([]);
    // Pressed again after no answer, it is known already.
    if (answer === 'right') losses.push('answer');
    answers.push(answer);
    if (answer === 'right') await save('new', 'B', 400);
    expect(await save('new', 'B', 400)).toBe(status);
    expect(names().filter((name) => name !== 'C')).toEqual(expected);
    expect(asked).toEqual([expect.stringMatching(/^"₹400" was sent at \d.* got no answer/)]);
    expect(words.at(-1)).toEqual(
      expected[0] === 'A' && answer === 'right' ? expect.stringContaining('"₹400" is saved as it was sent at') : undefined,
    );
    // It is settled: whoever comes later is not asked. Another one says nothing of the next.
    if (answer === 'left') answers.push('left');
    if (answer) await save('later', 'D', 400);
    expect(asked).toHaveLength(answer === 'left' ? 2 : 1);
    // The form that was left may be there still, as that of an expense.
    if (answer) await save('left', 'A', 400);
    expect(names()).toHaveLength(answer ? 2 + expected.length : 2);
  }
});

test.each<['right' | 'left', string[]]>([
  ['right', ['A']],
  ['left', ['A', 'B']],
])(
  'what is typed after "The same" had no answer either is asked about, and neither lost nor merged',
  async (answer, expected) => {
    const { save, names, asked, answers, losses } = shop(whole);
    losses.push('answer', 'answer');
    await save('left', 'A', 400);
    answers.push('right', answer);
    await save('new', 'B', 400);
    await save('new', 'B', 550);
    expect(asked).toHaveLength(2);
    expect(names()).toEqual(expected);
  },
);

test('what was corrected in vain and is typed again as it was at first is that', async () => {
  const { save, rows, asked, answers, losses } = shop(whole);
  losses.push('answer', undefined, 'answer');
  await save('left', 'A', 800);
  await save('left', 'A', 300);
  answers.push('right');
  await save('new', 'A', 800);
  expect(asked).toEqual([expect.stringMatching(/^"₹800" was sent/)]);
  expect(rows).toMatchObject([{ amount: 800 }]);
});

test.each<[string, Loss[], number]>([
  ['its answer was lost', ['answer', undefined, 'answer'], 251],
  ['it was never sent', ['answer', 'request'], 251],
  ['the first had never arrived, and is refused by now', ['request', 'request', 'right'], 260],
])(
  'what was corrected before its form was left is known by what was typed last, and stays that: %s',
  async (_, losses, amount) => {
    const { save, rows, asked, answers, ...phone } = shop(whole);
    phone.losses.push(...losses);
    await save('left', 'A', 151, true, '3 packs');
    await save('left', 'A', 251, true, '3 packs and a cream');
    answers.push('right');
    expect(await save('new', 'A', 260, true, '3 packs and a cream')).toBe(200);
    expect(asked).toEqual([expect.stringMatching(/^"₹251" was sent/)]);
    expect(rows).toMatchObject([{ amount }]);
  },
);

test('a truthful user on a bad line has each of his sales once, though they read the same', async () => {
  const clock = jest.spyOn(Date, 'now');
  const cash = { id: '', text: 'as Cash Sale' };
  const wrong: string[] = [];
  for (let seed = 1; seed <= 40; seed += 1) {
    const random = seeded(seed);
    const pick = <Item>(...items: Item[]) => items[Math.floor(random() * items.length)]!;
    let now = Date.parse('2027-01-02T04:00:00Z');
    clock.mockImplementation(() => now);
    /** By the time that he is told he knows which sale it was. */
    const sent = new Map<string, string>();
    const timeOf = (text: string) => /at (\d+:\d+ [AP]M)/.exec(text)?.[1] ?? '';
    let typing = '';
    const story: string[] = [];
    const { save, names, losses, start } = shop({
      ...whole,
      answer: (text) => (sent.get(timeOf(text)) === typing ? 'right' : 'left'),
    });
    const sales = [1, 2, 3, 4].map((number) => ({ name: `sale ${number}`, goods: pick(5, 7), isSaved: false }));
    for (let form = 1; sales.some(({ isSaved }) => !isSaved); form += 1) {
      const sale = pick(...sales.filter(({ isSaved }) => !isSaved));
      typing = sale.name;
      // At the second try he asks for the name.
      const party = pick(cash, { id: 'Asha', text: 'for Asha' });
      for (let press = 1; press <= pick(1, 2) && !sale.isSaved; press += 1) {
        now += 60_000;
        const time = timeOf(`at ${new Date(now).toLocaleTimeString('en-US', { hour: 'numeric', minute: '2-digit' })}`);
        sent.set(time, sale.name);
        losses.splice(0, losses.length, ...[1, 2, 3].map(() => pick<Loss>('answer', 'request', undefined, undefined, undefined)));
        const isShown = random() > 0.2;
        const status = await save(`form ${form}`, sale.name, sale.goods, isShown, `${sale.goods}`, party);
        story.push(`${time} form ${form}: ${sale.name}, ${status}${isShown ? '' : ', left'}`);
        sale.isSaved = status === 200 && isShown;
        if (random() < 0.1) start();
      }
      // Or he finds it in the list.
      if (names().includes(sale.name) && random() < 0.3) sale.isSaved = true;
    }
    if (names().toSorted().join() !== sales.map(({ name }) => name).join())
      wrong.push([`seed ${seed}`, ...story, names()].join('\n'));
  }
  clock.mockRestore();
  expect(wrong.toSorted((one, other) => one.length - other.length)[0]).toBeUndefined();
});

test('whose it is his id tells, also after a merge: a name changes, and two can have one', async () => {
  const { save, names, asked, answers, losses, start } = shop();
  const pay = (form: string, id: number, name: string) =>
    save(form, form, 400, true, undefined, { id: `customer ${id}`, text: `from ${name}` });
  losses.push('answer');
  await pay('first', 1, 'Asha');
  await pay('namesake', 2, 'Asha');
  expect(asked).toEqual([]);
  await (require('./openDeeds') as typeof import('./openDeeds')).followMerge('customer', 1, 3);
  start();
  answers.push('right');
  await pay('again', 3, 'Usha');
  expect(asked).toEqual([expect.stringMatching(/^"₹400 from Asha" was sent/)]);
  expect(names()).toEqual(['again', 'namesake']);
});

test('what was saved after its form was left is known, too; what was shown is not asked about', async () => {
  const { save, names, asked, answers } = shop();
  await save('one', 'A', 400);
  await save('two', 'B', 400);
  expect(asked).toEqual([]);
  await save('left', 'C', 400, false);
  answers.push('right');
  await save('new', 'C', 400);
  expect(asked).toEqual([expect.stringMatching(/was saved .* already/)]);
  expect(names()).toEqual(['A', 'B', 'C']);
});

test('what was typed again before its user found the first one in the list is asked about, and nothing that he begins then', async () => {
  let now = Date.now();
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now);
  const { save, names, asked, answers, losses, start } = shop(whole);
  const [first, again, next] = [now, now + 60_000, now + 180_000].map((begun) => `sale ${begun}`) as [string, string, string];
  losses.push('answer');
  await save(first, 'A', 400);
  now += 60_000;
  await save(again, 'B', 400);
  now += 60_000;
  (require('./openDeeds') as typeof import('./openDeeds')).settleDeed(first);
  await new Promise((resolve) => setTimeout(resolve, 1100));
  start();
  // Two days later it is still among the drafts.
  now += 48 * 60 * 60_000;
  answers.push('right');
  expect(await save(again, 'B', 400)).toBe(200);
  expect([names(), asked.length]).toEqual([['A'], 2]);
  await save(next, 'C', 400);
  expect([names(), asked.length]).toEqual([['A', 'C'], 2]);
  clock.mockRestore();
});

test.each([
  ['as it was corrected in vain', 'B', 500],
  ['as it was at first', 'A', 300],
])('a bill whose correction never arrived is seen in the list, and typed again %s: it becomes that', async (_, name, amount) => {
  const { save, rows, answers, losses } = shop(whole);
  const begun = Date.now() - 60_000;
  losses.push('answer', 'request');
  await save(`sale ${begun}`, 'A', 300, true, '3 packs');
  await save(`sale ${begun}`, 'B', 500, true, '3 packs');
  (require('./openDeeds') as typeof import('./openDeeds')).settleDeed(`sale ${begun}`);
  answers.push('right');
  expect(await save(`sale ${begun + 1}`, name, amount, true, '3 packs')).toBe(200);
  expect(rows).toMatchObject([{ name, amount }]);
});

test.each([
  ['Asha Patil', 98, 'ashaben patel', 98, true],
  ['Asha Patil', 98, 'Ravi Patil', 98, true],
  ['Asha Patil', 98, 'Aasha', 98, true],
  ['Asha Patil', 98, 'Ravi Shah', 98, false],
  ['Asha Patil', 98, 'Asha Patil', 97, false],
  ['Asha Patil', null, 'Asha Patil', '', false],
])('a family has one number: %s, %s and %s, %s are perhaps the same: %s', (name, mobile, other, otherMobile, isPerhaps) => {
  type Typed = { name: string; mobile?: number | string | null };
  const { personDeed } = require('./saveDeed') as typeof import('./saveDeed');
  const { isSame, lineOf } = personDeed('Customer', (typed: Typed) => typed);
  const [one, another] = [
    { name, mobile },
    { name: other, mobile: otherMobile },
  ];
  expect(isSame(one, another, true)).toBe(isPerhaps);
  expect(lineOf(one)).toBe(mobile ? 'Customer Asha Patil 98' : 'Customer Asha Patil');
});

test('a record that was deleted meanwhile is not said to be saved, and can be added again', async () => {
  const { save, names, asked, answers, losses, rows } = shop();
  losses.push('answer');
  await save('form', 'A', 400);
  rows[0] = undefined;
  expect(await save('form', 'A', 400)).toBe(500);
  expect(asked).toEqual([expect.stringContaining('was deleted or merged since')]);
  expect(names()).toEqual([]);
  answers.push('right');
  expect(await save('form', 'A', 400)).toBe(200);
  expect(names()).toEqual(['A']);
});

test('it is asked about within a day, and for an hour where the party is another one; its own form knows it for a week', async () => {
  const now = jest.spyOn(Date, 'now');
  const start = Date.now();
  const hour = 60 * 60 * 1000;
  const { save, names, asked, losses, ...phone } = shop();
  losses.push('answer');
  await save('left', 'A', 400, true, '4 packs');
  const isAskedAfter = async (hours: number, party?: DeedParty) => {
    now.mockReturnValue(start + hours * hour);
    phone.start();
    const before = asked.length;
    await save(`new-${hours}`, 'B', 400, true, '4 packs', party);
    return asked.length > before;
  };
  const asha = { id: 'Asha' };
  expect([await isAskedAfter(0.9, asha), await isAskedAfter(1.1, asha)]).toEqual([true, false]);
  expect([await isAskedAfter(23), await isAskedAfter(25)]).toEqual([true, false]);
  for (const [days, rows] of [
    [6, 3],
    [8, 4],
  ] as const) {
    now.mockReturnValue(start + days * 24 * hour);
    phone.start();
    losses.push('answer');
    await save('left', 'A', 400, true, '4 packs');
    expect(names()).toHaveLength(rows);
  }
  now.mockRestore();
});

test('it waits for its user, also before he has a business, and nobody else on the phone is asked about it', async () => {
  const { save, asked, losses } = shop();
  const { store } = require('@/store') as typeof import('@/store');
  const { initialBusinessState: none, updateBusiness } = require('@/store/business') as typeof import('@/store/business');
  const people = [9000000001, 9000000002].flatMap((business_user_mobile_number, at) => [
    { ...none, business_user: { ...none.business_user, business_user_mobile_number } },
    { ...none, business: { ...none.business, business_id: 5, business_user_id: at + 1 } },
  ]);
  losses.push(...people.map(() => 'answer' as const));
  for (const turn of [0, 1]) {
    for (const [at, person] of people.entries()) {
      store.dispatch(updateBusiness(person));
      await save(`${turn} ${at}`, 'A', 70);
      expect(asked).toHaveLength(turn && at + 1);
    }
  }
});

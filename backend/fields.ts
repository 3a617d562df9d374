import { Refusal } from './reply.ts';

/** Turns one received value into what the handler needs, or throws the name of what was wanted. */
export type Reader<Value> = (value: unknown) => Value;
export type Shape = Record<string, Reader<unknown>>;
export type Read<Fields extends Shape> = { [Name in keyof Fields]: ReturnType<Fields[Name]> };

const ABBREVIATIONS = /\b(cin|fssai|gst|gstin|hsn|ifsc|micr|mrp|pan|upi|utr)\b/g;

/** What a field is called by somebody who knows no names of fields: a batch's MRP is called so. */
export function labelOf(field: string) {
  const plain = field
    .replaceAll('_', ' ')
    .replace(/ no$/, ' number')
    .replace(/^(batch( net)?|\w+ transaction) (?!number|expiry)/, '');
  const words = plain.replace(ABBREVIATIONS, (word) => word.toUpperCase());
  return words[0].toUpperCase() + words.slice(1);
}
/** A text was typed by somebody. An id is never typed. */
const nameFor = (field: string, value: unknown) => (typeof value !== 'string' || /_ids?$/.test(field) ? field : labelOf(field));

export function readFields<Fields extends Shape>(shape: Fields, body: Record<string, unknown>) {
  const read: Record<string, unknown> = {};
  for (const [name, reader] of Object.entries(shape)) {
    try {
      read[name] = reader(body[name]);
    } catch (wanted) {
      if (typeof wanted !== 'string') throw wanted;
      throw new Refusal(`${nameFor(name, body[name])} must be ${wanted}`);
    }
  }
  return read as Read<Fields>;
}

const NUMBER = /^-?(\d+\.?\d*|\.\d+)$/;

/** A text; it may be empty. */
export const text: Reader<string> = (value) => {
  if (typeof value !== 'string') throw 'a text';
  return value;
};

export const filledText: Reader<string> = (value) => {
  if (typeof value !== 'string' || value.trim() === '') throw 'filled in';
  return value.trim();
};

/** A name that is not empty. However many blanks stand between its words, it is found by one. */
export const personName: Reader<string> = (value) => filledText(value).replace(/\s+/g, ' ');

/** A number as people write it, without country code, dialled 0, blanks and dashes; what is no number stays as it is. */
function plainPhone(typed: string) {
  const digits = typed
    .replace(/[\s()\u2000-\u206f-]/g, '')
    .replace(/^(\+91|(00)?91(?=\d{10}$))/, '')
    .replace(/^0(?=[6-9]\d{9}$)/, '');
  return /^\d+$/.test(digits) ? digits : typed;
}

/** By what people are searched for, as they are kept. A number is found while it is typed, also after a 0. */
export const soughtPerson: Reader<string> = (value) =>
  plainPhone(text(value))
    .replace(/^0(?=[6-9])/, '')
    .trim()
    .replace(/\s+/g, ' ');

/** Typed numbers arrive as text; one with grouping commas would be read wrongly by a real service. */
export const number: Reader<number> = (value) => {
  if (typeof value === 'number' && Number.isFinite(value)) return value;
  if (typeof value === 'string' && NUMBER.test(value.trim())) return Number(value);
  throw 'a number';
};

export const wholeNumber: Reader<number> = (value) => {
  const read = typeof value === 'number' || typeof value === 'string' ? Number(value) : NaN;
  if (value === '' || !Number.isSafeInteger(read)) throw 'a whole number';
  return read;
};

/** For what users type themselves: they are told what to enter, not the name of the field. */
export const orSay =
  <Value>(reader: Reader<Value>, message: string): Reader<Value> =>
  (value) => {
    try {
      return reader(value);
    } catch {
      throw new Refusal(message);
    }
  };

export const countFromOne: Reader<number> = (value) => {
  const read = wholeNumber(value);
  if (read < 1) throw 'a whole number above 0';
  return read;
};

export const packSize = orSay(countFromOne, 'Please enter 1 or more Units Per Pack');

/** A day as "YYYY-MM-DD". */
export const calendarDate: Reader<string> = (value) => {
  const isDay = typeof value === 'string' && /^\d{4}-\d\d-\d\d$/.test(value);
  if (!isDay || new Date(`${value}T00:00Z`).toJSON()?.slice(0, 10) !== value) throw 'a date as YYYY-MM-DD';
  return value;
};

export const boolean: Reader<boolean> = (value) => {
  if (typeof value !== 'boolean') throw 'true or false';
  return value;
};

export const record: Reader<Record<string, unknown>> = (value) => {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) throw 'a record';
  return value as Record<string, unknown>;
};

export const list =
  <Value>(reader: Reader<Value>): Reader<Value[]> =>
  (value) => {
    if (!Array.isArray(value)) throw 'a list';
    return value.map((entry) => reader(entry));
  };

export const oneOf =
  <Value extends string | number>(...allowed: Value[]): Reader<Value> =>
  (value) => {
    const match = allowed.find((choice) => choice === value);
    if (match === undefined) throw `one of ${allowed.join(', ')}`;
    return match;
  };

export const digits =
  (count: number): Reader<string> =>
  (value) => {
    const read = typeof value === 'number' ? String(value) : value;
    if (typeof read !== 'string' || !/^\d+$/.test(read) || read.length !== count) throw `${count} digits`;
    return read;
  };

export const mobileNumber: Reader<string> = (value) => {
  const read = String(value);
  if (!/^[6-9]\d{9}$/.test(read)) throw 'a 10 digit mobile number';
  return read;
};

export const emailAddress: Reader<string> = (value) => {
  if (typeof value !== 'string' || !/^[\w.%+-]+@([\w-]+\.)+[\w-]{2,4}$/.test(value)) throw 'an e-mail address';
  return value;
};

/** The member may be left out. */
export const optional =
  <Value>(reader: Reader<Value>): Reader<Value | undefined> =>
  (value) =>
    value === undefined ? undefined : reader(value);

/** For requests that change what they name and nothing else: only the members that the body has. */
export function readGiven<Value>(shape: Record<string, Reader<Value>>, body: Record<string, unknown>): Record<string, Value> {
  const given = Object.entries(shape).filter(([name]) => body[name] !== undefined);
  return readFields(Object.fromEntries(given), body);
}

/** A field that the user may leave empty. */
export const emptyOr =
  <Value>(reader: Reader<Value>): Reader<Value | null> =>
  (value) =>
    value === undefined || value === null || value === '' ? null : reader(value);

/** A typed figure; an empty one counts as 0. */
export const amount: Reader<number> = (value) => emptyOr(number)(value) ?? 0;

/** A text; a missing one is empty. */
export const anyText: Reader<string> = (value) => emptyOr(text)(value) ?? '';

/** Without one it is empty. */
export const phoneNumber: Reader<string> = (value) => plainPhone(anyText(typeof value === 'number' ? String(value) : value));

/** The member may be left out or null. */
export const nullable =
  <Value>(reader: Reader<Value>): Reader<Value | null> =>
  (value) =>
    value === undefined || value === null ? null : reader(value);

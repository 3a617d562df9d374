import type { OpenRecord } from '@/store/types';

/** What the GST register says of the number in a form, and what stood there before. */
export type RegisterEntry = { found: OpenRecord; before: OpenRecord };

/**
 * The changes that take the register's entry out of a form: another firm's name must not be saved. What was typed over it
 * stays; of each row all or nothing changes.
 */
export function withoutEntry<Form extends { entry?: RegisterEntry }>(
  form: Form,
  rows: readonly (readonly string[])[],
): Partial<Form> {
  if (!form.entry) return {};
  const { found, before } = form.entry;
  const given = rows.filter((names) => names.every((name) => (form as OpenRecord)[name] === found[name])).flat();
  return { ...Object.fromEntries(given.map((name) => [name, before[name]])), entry: undefined } as Partial<Form>;
}

import { useState } from 'react';

/**
 * A stored record as one form has it. The request client knows the form by its `as_read`: what was sent without an answer,
 * and then given up, is nothing to the next form that opens on the same record.
 */
export function takenByForm<Form extends object>(record: Form): Form {
  const { as_read } = record as { as_read?: object };
  return as_read ? { ...record, as_read: { ...as_read } } : record;
}

/** Ties one text field to the form, so that its name is written once. */
export const fieldsOf =
  <Form extends object>(form: Form, change: (changes: Partial<Form>) => void) =>
  (name: keyof Form, error?: string) => ({
    inpValue: form[name] as string,
    onChangeText: (text: string) => change({ [name]: text } as Partial<Form>),
    incorrectTooltip: error,
  });

/**
 * The content of a form. `locked` is the field that the user may not change: it stays as it began, also if he typed there
 * before he was told.
 */
export function useForm<Form extends object>(initial: Form, locked?: keyof Form) {
  const [begun] = useState(() => takenByForm(initial));
  const [typed, setTyped] = useState(begun);
  const form = locked ? { ...typed, [locked]: begun[locked] } : typed;
  const change = (changes: Partial<Form>) => setTyped((old) => ({ ...old, ...changes }));
  return { form, change, field: fieldsOf(form, change) };
}

/** A form's checks, in the order in which they are reported. */
export type Checks<Form> = [isGood: (form: Form) => boolean, message: string][];

export const firstFailure = <Form>(form: Form, checks: Checks<Form>) => checks.find(([isGood]) => !isGood(form))?.[1];

import { useState } from 'react';

/** The content of a form. `field` ties one text field to it, so that its name is written once. */
export function useForm<Form extends object>(initial: Form) {
  const [form, setForm] = useState(initial);
  const change = (changes: Partial<Form>) => setForm((old) => ({ ...old, ...changes }));
  const field = (name: keyof Form, error?: string) => ({
    inpValue: form[name] as string,
    onChangeText: (text: string) => change({ [name]: text } as Partial<Form>),
    incorrectTooltip: error,
  });
  return { form, change, field };
}

/** A form's checks, in the order in which they are reported. */
export type Checks<Form> = [isGood: (form: Form) => boolean, message: string][];

export const firstFailure = <Form>(form: Form, checks: Checks<Form>) =>
  checks.find(([isGood]) => !isGood(form))?.[1];

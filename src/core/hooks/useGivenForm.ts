import { useState } from 'react';

import { fieldsOf, takenByForm } from './useForm';
import { useLatest } from './useLatest';

/**
 * The form of a drawer that edits what its owner hands in. It is filled again when a given value differs, not when
 * the owner merely redraws and hands in an equal record, which would wipe half-typed text. Where the form holds only a
 * part of a `record`, a change of any other part fills it again too.
 */
export function useGivenForm<Form extends object>(given: Form, record: object = given) {
  const key = JSON.stringify(record);
  const fill = () => ({ key, form: takenByForm(given) });
  const [filled, setFilled] = useState(fill);
  if (filled.key !== key) setFilled(fill);

  const { form } = filled;
  /** For replies that come late: what the form holds by then. */
  const latestForm = useLatest(form);
  const change = (changes: Partial<Form>) => setFilled((old) => ({ ...old, form: { ...old.form, ...changes } }));
  return { form, change, field: fieldsOf(form, change), latestForm, key };
}

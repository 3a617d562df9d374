import { useContext } from 'react';

import { useLatest } from '@/core/hooks/useLatest';

import type { FieldEvents, FieldLook } from './inputs/fieldProps';
import { ReadOnly } from './inputs/readOnly';
import { TextField } from './inputs/TextField';

/**
 * The labelled field of all forms. It holds no value: the owner passes it in and hears every change.
 *
 * A form redraws whole with every character, and its callbacks are new each time. This thin layer keeps them apart
 * from the field itself, which so is drawn again only when something that it shows has changed.
 */
export function AtomTextGroupInput(props: FieldLook & FieldEvents) {
  const { onChangeText, onTypeComplete, onPress, onFocus, onBlur, onSubmit, ...look } = props;
  const events = useLatest<FieldEvents>({ onChangeText, onTypeComplete, onPress, onFocus, onBlur, onSubmit });
  const isReadOnly = useContext(ReadOnly);
  return <TextField {...look} isDisabled={look.isDisabled || isReadOnly} events={events} />;
}

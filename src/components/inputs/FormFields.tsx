import { AtomTextGroupInput } from '../AtomTextGroupInput';

import type { FieldEvents, FieldLook } from './fieldProps';

// Of the parts of a form `FieldPair` sets two fields side by side, `DrawerForm` puts them into a drawer, and `useFieldOrder` lets
// the keyboard walk through them. Beside this folder: `FormScreen`, `DateField`, `DateTimeField`, `GstRateField`, `MoleculeChips`,
// `bankAccount/` and `gst/`; `ProofUpload` for the slip or receipt of an entry.

type Props<Name extends string> = {
  /** In their order. They take words, unless one has the numeric keyboard. */
  fields: (FieldLook & Pick<FieldEvents, 'onPress'> & { name: Name })[];
  /** Of `useForm`. */
  field: (name: Name) => FieldLook & FieldEvents;
};

/** Fields of a form that stand one below the other and differ only in what they say. */
export const FormFields = <Name extends string>({ fields, field }: Props<Name>) =>
  fields.map(({ name, ...look }) => <AtomTextGroupInput key={name} inpKeyboardType="default" {...look} {...field(name)} />);

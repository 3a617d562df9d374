import type { ComponentType } from 'react';

import { getAccountTransaction, type AccountTransaction, type StatementRow } from '@/api/accountEntries';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useOpening } from '@/core/hooks/useOpening';
import type { PaymentAccount } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';

import { entryIds } from './transferRules';

export type EntryParams = {
  selected_account?: PaymentAccount;
  mode?: Mode;
  /** The row of a statement that stands for a saved entry. */
  details?: StatementRow;
};

type Props<Params> = { title: string; params: Params; form: ComponentType<Params & { entry?: AccountTransaction }> };

/** The form of an entry: of a new one, or of a saved one once its record is there. It starts afresh with each opening. */
export function OpenedEntry<Params extends EntryParams>({ title, params, form: Form }: Props<Params>) {
  const opening = useOpening(params);
  const { mode, details } = params;
  if (mode === Mode.add || !details) return <Form key={opening} {...params} />;
  return (
    <LoadedForm
      key={opening}
      helpSection={false}
      title={title}
      id={entryIds(details)}
      load={getAccountTransaction}
      recordOf={({ transaction }) => transaction}
    >
      {(entry) => <Form {...params} entry={entry} />}
    </LoadedForm>
  );
}

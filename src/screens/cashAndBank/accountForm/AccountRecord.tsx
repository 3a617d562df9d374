/*
 * Prepares what an account form needs before it is drawn: it checks the permission, settles the
 * mode, loads the saved record and lets `complete` add to it. Until there is data, a screen with
 * the same title shows a skeleton when loading is slow, or the failure with a way to try again.
 */
import type { ComponentType } from 'react';

import { getAccountDetail, type AccountDetail } from '@/api/accounts';
import type { APIResponse } from '@/api/fetchAPI';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { ViewPermission } from '@/components/ViewPermission';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import type { ParamsByRoute, RouteName } from '@/navigation/stackRoutes';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

type Params = ParamsByRoute['ScrAddBankAccount'];

export type AccountFormProps = {
  /** What is saved already; nothing for a new account. */
  account?: AccountDetail;
  /**
   * The mode to begin with; the form may change its own afterwards.
   */
  openedIn: Mode;
  fromScreen?: RouteName;
};

/**
 * Stands in for a reply when there is nothing to load, so that a new account takes the same path
 * as a saved one and the form gets no `account`.
 */
const NO_ACCOUNT: APIResponse<{ account: AccountDetail }> = { data: {}, statusCode: 200, message: '' };

type Props = {
  title: string;
  form: ComponentType<AccountFormProps>;
  /** Adds to a saved account what its record lacks. */
  complete?: (account: AccountDetail) => Promise<AccountDetail>;
};

/** An account's form, drawn once its record is there: one that did not load could be saved without its ids. */
export function AccountRecord(props: Props) {
  const params = useParams<'ScrAddBankAccount'>();
  // A changed key mounts `Opened` afresh, so that nothing typed or loaded for one account is
  // carried over to the next.
  return (
    <ViewPermission permission="cash_and_bank_view" title={props.title}>
      <Opened key={useOpening(params)} {...props} {...params} />
    </ViewPermission>
  );
}

function Opened({ title, form: Form, complete, selected_account, fromScreen, ...props }: Props & Params) {
  // A mode in the params wins. Without one, a selected account is viewed, and no selection means a
  // new account.
  const mode = props.mode ?? (selected_account ? Mode.view : Mode.add);
  // When adding, a selected account is ignored, so that its record cannot fill the new form.
  const id = mode === Mode.add ? undefined : selected_account?.business_payment_account_id;
  const loadAccount = async (id: Identifier | null) => {
    if (id === null) return NO_ACCOUNT;
    const reply = await getAccountDetail(id);
    const { account } = reply.data;
    return account && complete ? { ...reply, data: { account: await complete(account) } } : reply;
  };
  const { data, failure, isSlow, tryAgain } = useLoaded(loadAccount, id ?? null);
  if (data) return <Form account={data.account} openedIn={mode} fromScreen={fromScreen} />;
  return (
    <MoleculeScreen title={title} helpSection={false}>
      {failure === undefined ? isSlow && <AtomSkeletonLoader /> : <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
    </MoleculeScreen>
  );
}

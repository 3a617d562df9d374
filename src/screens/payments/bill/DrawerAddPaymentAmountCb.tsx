import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AccountType } from '@/api/payments';
import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { FigureStrip } from '@/components/FigureStrip';
import { HintBand } from '@/components/HintBand';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { useBusy } from '@/core/hooks/useBusy';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { INR, readDecimal, roundOffDecimals, type Amount } from '@/core/values';
import { store, useAppSelector } from '@/store';
import { keepBillPayment, type BillKind, type BillPaymentDraft, type BillPaymentForm } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';

import { DrawerSelectPaymentMode } from '../accounts/DrawerSelectPaymentMode';
import { BillPaymentDetails } from '../details/BillPaymentDetails';
import {
  accountOf,
  billFields,
  figuresOf,
  givenBack,
  handedOver,
  missingChequeField,
  openPayment,
  paidWith,
  paymentWith,
  type BillPaymentData,
} from './billPayment';
import { PaymentAmountStep } from './PaymentAmountStep';

type Props = {
  type: BillKind;
  initialData: BillPaymentData;
  /** Of a sale: to a customer, as against a cash sale. */
  isCustomer?: boolean;
  viewMode?: Mode;
  /** The user comes back from adding an account, and goes on choosing one. */
  fromAccountScreen?: boolean;
  isModalVisible: boolean;
  /** Its owner closes the drawer. While what it returns is pending, another press does nothing. */
  onSave: (form: BillPaymentForm) => void | Promise<void>;
  /** A card terminal was chosen: the money is collected after the bill is saved. */
  onPosSelected?: (form: BillPaymentForm) => void | Promise<void>;
  onCloseModal: () => void;
};

/** All on which the payment of the open bill depends, as it is now. */
function openingOf({ type, initialData, isCustomer, viewMode }: Props, creditPeriod: Amount, invoiceDate?: number | string) {
  const { addSale, addPurchase, businessProfile } = store.getState();
  const isSale = type === 'sale';
  const hasAccount = !isSale || Boolean(isCustomer);
  const { set_due_date, new_sale_is_credit } = businessProfile.sale_setting;
  const opening = {
    kind: type,
    initialData,
    isEdit: viewMode === Mode.edit,
    hasAccount,
    startsOnCredit: isSale ? new_sale_is_credit === true : true,
    invoiceDate,
    creditDays: isSale ? set_due_date : creditPeriod,
    agreedDays: isSale ? addSale.customer_detail.credit_days : undefined,
  };
  // What was chosen says nothing of another rest, such as that after a colleague's change.
  const paid = [openPayment(opening).form.is_added, paidWith(opening)];
  const bill = isSale
    ? [addSale.begun_at, Number(addSale.customer_detail.customer_id ?? 0), paid]
    : [addPurchase.begun_at, addPurchase.distributor_detail.distributor_id, paid];
  return { ...opening, bill: JSON.stringify(bill) };
}

/** The first payment of a bill: how much, by which account, and its details. Draw it only while it is open. */
export function DrawerAddPaymentAmountCb(props: Props) {
  const { type, onSave, onPosSelected, onCloseModal } = props;
  // That of a distributor who was just chosen can come while the drawer is open.
  const creditPeriod = useAppSelector(({ addPurchase }) => addPurchase.column_settings.credit_period);
  // Midnight can pass here, too.
  const invoiceDate = useAppSelector(({ addSale, addPurchase }) =>
    type === 'sale' ? addSale.sale_detail.sale_invoice_date : addPurchase.purchase_detail.purchase_invoice_date,
  );
  const opening = openingOf(props, creditPeriod, invoiceDate as number | string | undefined);
  const { bill, hasAccount, isEdit } = opening;
  const [draft, setDraft] = useState((): BillPaymentDraft => {
    const kept = store.getState().billPayment[type];
    return kept?.bill === bill ? kept : { bill, form: {} };
  });
  const [step, setStep] = useState<1 | 2 | 3>(props.fromAccountScreen ? 2 : 1);
  const [isSaving, hand] = useBusy(async (action: typeof onSave, form: BillPaymentForm) => action(form));
  const keep = (kept: BillPaymentDraft) => void store.dispatch(keepBillPayment({ kind: type, draft: kept }));
  const keepDrawn = useEffectEvent(() => keep(draft));
  useEffect(() => keepDrawn(), [type, draft]);

  const { form, isPaid, isMissing } = paymentWith(draft, opening);
  const change = (changes: Partial<BillPaymentForm>) => setDraft((old) => ({ ...old, form: { ...old.form, ...changes } }));

  const { paidSoFar, payingNow, balance, choosesAccount } = figuresOf(form, opening);
  const showOwnFailure = useOwnFailure();
  const warn = useEffectEvent(() => {
    if (balance < 0) showOwnFailure('Balance cannot be negative');
  });
  useEffect(() => warn(), [balance]);

  const typeAmount = (text: string) => {
    const typed = readDecimal(text);
    const most = roundOffDecimals(balance + (form.payment_amount ?? 0));
    if (typed > most) showFailure('Entered Amt cannot be more than Invoice Amt');
    change({ payment_amount: Number.isNaN(typed) ? undefined : Math.min(typed, most) });
    setDraft((old) => ({ ...old, isAll: typed >= most }));
  };

  const selectAccount = (account: PaymentAccount) => {
    const paidBy = accountOf(account, form);
    const chosen = { ...draft, isPaid, form: { ...draft.form, ...paidBy } };
    setDraft(chosen);
    if (account.payment_account_type_id === AccountType.cardTerminal && onPosSelected) {
      // Its money can fail to come: the bill is not on credit for that.
      keep(chosen);
      hand(onPosSelected, handedOver({ ...form, ...paidBy }, isPaid, opening));
      onCloseModal();
    } else {
      setStep(3);
    }
  };

  const save = () => {
    const result = handedOver(form, isPaid, opening);
    const missing = missingChequeField(result);
    if (missing) return showFailure(missing);
    // Sent again after a lost answer it is the same payment, also by its time.
    keep({ ...draft, form: { ...draft.form, payment_date: result.payment_date } });
    hand(onSave, result);
  };

  if (step === 2) {
    return (
      <DrawerSelectPaymentMode
        type={type}
        isModalVisible
        payment={isEdit && !form.is_added ? props.initialData.payments?.[0] : undefined}
        onSelect={selectAccount}
        onCloseModal={() => setStep(1)}
        onLeave={onCloseModal}
      />
    );
  }

  const payingColor = type === 'sale' ? themeColors.greenDarkAccent : themeColors.red;
  const figures = [
    { caption: 'Payable', amount: INR(form.payment_total_amount) },
    ...(isEdit ? [{ caption: 'Paid so Far', amount: INR(paidSoFar), color: themeColors.greenDarkAccent }] : []),
    {
      caption: payingNow >= 0 ? 'Paying Now' : type === 'sale' ? 'Give Back' : 'Get Back',
      amount: INR(Math.abs(payingNow)),
      color: payingColor,
    },
    { caption: 'Balance', amount: INR(balance) },
  ];
  const leadsOn = step === 1 && isPaid && (isMissing || choosesAccount);
  // Its account can be corrected, but need not be chosen again.
  const isPaidAlready = choosesAccount && payingNow === 0;
  const saveButton = <AtomButton state="primary" title="Save" isLoading={isSaving} onPress={save} />;
  const goOn = () => {
    // Empty it would be booked as unpaid, though "Paid" is chosen.
    if (isMissing) showFailure('Please Enter Amount Paid');
    else setStep(2);
  };
  return (
    <MoleculeBottomDrawer
      isModalVisible={props.isModalVisible}
      modalTitle={step === 1 ? 'Step 1 of 3: Add Payment' : 'Step 3 of 3: Transaction Details'}
      onCloseModal={step === 1 ? onCloseModal : () => setStep(2)}
      footer={
        <>
          {step === 1 && <FigureStrip figures={figures} />}
          {leadsOn && isPaidAlready ? (
            <ButtonPair
              left={<AtomButton state="outline" title="Payment Mode" aria-label="Select Payment Mode" onPress={goOn} />}
              right={saveButton}
            />
          ) : (
            <View style={[styles.action, step === 3 && styles.line]}>
              {leadsOn ? <AtomButton state="primary" title="Select Payment Mode" onPress={goOn} /> : saveButton}
            </View>
          )}
        </>
      }
    >
      <HintBand text={givenBack(form, opening)} />
      {step === 1 ? (
        <PaymentAmountStep
          kind={type}
          form={form}
          isPaid={isPaid}
          hasAccount={hasAccount}
          balance={balance}
          onChoose={(nowPaid) => setDraft({ ...draft, isPaid: nowPaid })}
          onTypeAmount={typeAmount}
          onChangeDueDate={(day) => change({ [billFields[type].dueDate]: day })}
        />
      ) : (
        <BillPaymentDetails payment={form} amount={form.payment_amount} onChange={change} />
      )}
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  action: { paddingHorizontal: 16, paddingVertical: 8, backgroundColor: themeColors.light },
  line: { borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});

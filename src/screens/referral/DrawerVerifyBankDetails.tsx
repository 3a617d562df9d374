/*
 * Shows the payout accounts in a drawer, lets one be chosen and answers the request to withdraw
 * with a message. The loaded accounts become radio cards, and a choice turns the footer button
 * from disabled to primary. After the answer the drawer stays for a moment and then closes itself
 * through onCloseModal. Adding an account is left to the owner's callback.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import { getPayoutAccounts, type ReferralDetails, type ReferralPayoutAccount } from '@/api/referral';
import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { showFailure, showSuccess } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { readAmount } from '@/core/values';

type Props = {
  walletDetails: ReferralDetails;
  onCloseModal: () => void;
  onAddBankAccount: () => void;
};

/**
 * In milliseconds: how long the drawer stays open after its answer.
 */
const MESSAGE_TIME = 2000;

const describe = ({ bank_account_holder_name, bank_account_no, bank_branch_ifsc_code }: ReferralPayoutAccount) =>
  [`Acc Holder: ${bank_account_holder_name}`, `Account No: ${bank_account_no}`, `IFSC Code: ${bank_branch_ifsc_code}`].join('\n');

/** Asks to which account the earnings shall go. Its owner creates it anew for each opening. */
export function DrawerVerifyBankDetails({ walletDetails, onCloseModal, onAddBankAccount }: Props) {
  const { data, failure, isSlow, tryAgain } = useLoaded(getPayoutAccounts, null);
  // Holds the account number of the chosen card, or undefined while none is chosen.
  const [chosen, setChosen] = useState<string>();
  const [isAnswered, setIsAnswered] = useState(false);
  // Lets the timer call the newest onCloseModal without listing it as a dependency. Otherwise an
  // owner passing a new function on each render would restart the wait each time.
  const close = useEffectEvent(onCloseModal);
  useEffect(() => {
    if (!isAnswered) return;
    const timer = setTimeout(() => close(), MESSAGE_TIME);
    // Stops the timer if the drawer is dismissed first, so onCloseModal is not called a second
    // time for a drawer already gone.
    return () => clearTimeout(timer);
  }, [isAnswered]);

  // Nothing is withdrawn yet: support pays out.
  const proceed = () => {
    // Further presses during the wait are ignored, so one opening gives one message.
    if (isAnswered) return;
    setIsAnswered(true);
    if (readAmount(walletDetails.total_earning) > 0) showSuccess('Coming Soon, Contact Support');
    else showFailure('No Balance To Withdraw');
  };

  // The retry and the loader show just while there is no data. The button for a new account stands
  // outside these conditions, so it can be used even when loading failed.
  return (
    <MoleculeBottomDrawer
      isModalVisible
      modalTitle="Verify Bank Detail"
      closeButtonText="Dismiss"
      onCloseModal={onCloseModal}
      footer={
        <View style={styles.footer}>
          <AtomButton title="Proceed to Withdraw" state={chosen ? 'primary' : 'disabled'} onPress={proceed} />
        </View>
      }
    >
      <View style={styles.content}>
        {failure !== undefined && !data && <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
        {data?.referral_user_banks?.map((account) => {
          // The number serves as React key and as the mark of the choice, so it has to differ
          // between accounts.
          const { bank_account_no } = account;
          // Pressing the chosen card again clears the choice, which disables the footer button
          // once more.
          const isChosen = bank_account_no === chosen;
          return (
            <View key={bank_account_no} style={styles.card}>
              <MoleculeCheckboxGroup
                isRadio
                inpLabel={account.bank_name ?? ''}
                description={describe(account)}
                isChecked={isChosen}
                onPress={() => setChosen(isChosen ? undefined : bank_account_no)}
              />
            </View>
          );
        })}
        <AtomButton
          title="Add New Bank Account"
          state="dotted"
          iconName={<Plus size={20} color={themeColors.primary} />}
          onPress={onAddBankAccount}
        />
        {isSlow && !data && <AtomLoader />}
      </View>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  content: { gap: 12, padding: 16 },
  card: { padding: 12, borderWidth: 1, borderColor: themeColors.gray5, borderRadius: 12 },
  footer: { paddingHorizontal: 16, paddingVertical: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});

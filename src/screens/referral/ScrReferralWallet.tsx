/*
 * Shows the referral wallet: balance and earnings on top, the ways to share the key, then the
 * businesses that followed. The referral details fill the page, while the payout accounts are
 * loaded beside them just to decide where the withdraw button leads. With an account it opens the
 * drawer to choose one, and without any it goes straight to the form for a new one.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import UsersRound from 'lucide-react-native/icons/users-round';
import Wallet from 'lucide-react-native/icons/wallet';

import { getPayoutAccounts, getReferralDetails, type ReferralDetails } from '@/api/referral';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { amountSize } from '@/core/amountSize';
import { shareWithNumber } from '@/core/deviceServices';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showSuccess } from '@/core/messages';
import { ifAllowed } from '@/core/refusals';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, type Amount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

import { DrawerVerifyBankDetails } from './DrawerVerifyBankDetails';
import { FollowupRow } from './FollowupRow';
import { ReferralCode } from './ReferralCode';
import { ShareButtons } from './ShareButtons';

/**
 * Shared by the styles and by the width that Figure works out, so the two cannot drift apart.
 */
const [SIDE, GAP, TILE_PADDING] = [16, 8, 10];

/** What the business has earned by its invitations, and who followed them. */
export function ScrReferralWallet() {
  // Takes the drawer away while another screen is in front.
  const isFocused = useScreenFocus();
  const { data, failure, tryAgain } = useLoaded(getReferralDetails, null);
  const accounts = useLoaded(getPayoutAccounts, null, { tellsFailure: true });
  const [isWithdrawing, setIsWithdrawing] = useState(false);
  // As long as the accounts are unknown, because they are loading or failed to load, this is true
  // and the button opens the drawer, which loads them itself and offers a retry. Just a reply with
  // a missing or empty list makes it false: no data gives true, [] gives false, two accounts give
  // true.
  const hasAccount = !accounts.data || Boolean(accounts.data.referral_user_banks?.length);
  // The button and the drawer use this same function, so both ways to the form pass the manager
  // check.
  const addAccount = ifAllowed('manager', () => openRoute(MoreScreens.ScrAddBankDetails));
  // The header shows whether or not there are followups, and "No Referrals Found" needs a list
  // that came and is empty; a missing list shows neither rows nor text. isWithdrawing stays true
  // while the account form is open, so the drawer comes back on return. It is then mounted anew,
  // with no account chosen.
  return (
    <MoleculeScreen
      title="Referral Wallet"
      bottomButton={data && { title: 'Withdraw Balance', onPress: () => (hasAccount ? setIsWithdrawing(true) : addAccount()) }}
    >
      {data ? (
        <FlatList
          data={data.followups ?? []}
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item }) => (
            <FollowupRow
              followup={item}
              onRemind={() => void shareWithNumber(item.business_user_mobile_number ?? '', data.referral_key).catch(() => {})}
            />
          )}
          ListHeaderComponent={<Head wallet={data} onCopied={() => showSuccess('Copied')} />}
          ListEmptyComponent={data.followups ? <MoleculeEmptyList text="No Referrals Found" icon={UsersRound} /> : null}
          contentContainerStyle={styles.list}
        />
      ) : failure === undefined ? (
        <AtomSkeletonLoader type="list" length={8} />
      ) : (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      )}
      {/* The form of a new account opens over it. */}
      {data && isWithdrawing && isFocused && (
        <DrawerVerifyBankDetails
          walletDetails={data}
          onCloseModal={() => setIsWithdrawing(false)}
          onAddBankAccount={addAccount}
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * Stands in the list as its header, so it scrolls away with the rows. No textWithoutKey is given
 * here, so a wallet without a key shows an empty box with no copy button.
 */
const Head = ({ wallet, onCopied }: { wallet: ReferralDetails; onCopied: () => void }) => (
  <View style={styles.head}>
    <View style={styles.tiles}>
      <Figure icon={Wallet} caption="Wallet Balance" amount={wallet.wallet_balance} />
      <Figure icon={TrendingUp} caption="Total Earnings" amount={wallet.total_earning} />
    </View>
    <View>
      <Link text="My Transaction history" screen={MoreScreens.ScrTransactionHistory} />
      <Link text="Show Me How Referral Works" screen={MoreScreens.ScrReferral} />
    </View>
    <ReferralCode referralKey={wallet.referral_key} onCopied={onCopied} />
    <View style={styles.tip}>
      <AtomText text="PRO TIP: " theme="headline_4" customStyles={styles.bold} />
      <AtomText text="REFER MORE TO EARN MORE" theme="headline_4" />
    </View>
    <ShareButtons referralKey={wallet.referral_key} />
    <View style={styles.status}>
      <AtomText role="heading" text="Your Referral Status" theme="headline_3" customStyles={styles.large} />
      <View style={styles.live}>
        <View style={styles.dot} />
        <AtomText text="LIVE" theme="headline_3" customStyles={[styles.large, styles.red]} />
      </View>
    </View>
  </View>
);

function Figure({ icon: Icon, caption, amount }: { icon: LucideIcon; caption: string; amount: Amount }) {
  // Taken from the hook at each render, so the room below follows a change of width, such as a
  // rotation.
  const { width } = useDrawArea();
  // A missing amount is shown as zero, unlike in the ledger's cards, where it stays blank.
  const text = INR(amount || 0) ?? '';
  // The width left for the text in one of the two tiles: the page less both sides and the gap,
  // halved, less the tile's padding and its border of 1 on each side. At a width of 360 that is
  // (360 - 32 - 8) / 2 = 160, then 160 - 20 - 2 = 138.
  const room = (width - 2 * SIDE - GAP) / 2 - 2 * TILE_PADDING - 2;
  // The font size is worked out from the text and its room, so that a long amount can be set
  // smaller to fit the tile.
  return (
    <View style={styles.tile}>
      <Icon size={24} color={themeColors.secondary} />
      <AtomText text={text} theme="headline_3" maxGrowth={1.2} customStyles={{ fontSize: amountSize(text, room, 16) }} />
      <AtomText text={caption} theme="headline_5" customStyles={styles.muted} />
    </View>
  );
}

/**
 * The text takes the free width, which puts the arrow at the right edge. The whole line can be
 * pressed.
 */
const Link = ({ text, screen }: { text: string; screen: RouteName }) => (
  <AtomPressable onPress={() => openRoute(screen)} style={styles.link}>
    <AtomText text={text} theme="headline_4" customStyles={styles.linkText} />
    <RowArrow />
  </AtomPressable>
);

/**
 * The tile's side padding and border and the row's gap enter the sum in Figure; the border stands
 * there as a plain 2, so a change of borderWidth needs a change there too. flexGrow lets the
 * list's content fill the height when there are few rows or none.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 1, paddingBottom: 16 },
  head: { gap: 16, paddingTop: 16 },
  tiles: { flexDirection: 'row', gap: GAP, paddingHorizontal: SIDE },
  tile: {
    flex: 1,
    gap: 4,
    paddingVertical: 12,
    paddingHorizontal: TILE_PADDING,
    borderWidth: 1,
    borderColor: themeColors.gray2,
    borderRadius: 12,
  },
  muted: { color: themeColors.gray4 },
  link: { ...listLine, minHeight: 52 },
  linkText: { flex: 1 },
  tip: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', paddingHorizontal: 16 },
  bold: { fontFamily: themeFontFamily.bold },
  status: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 16 },
  large: { fontSize: 18 },
  live: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: themeColors.red },
  red: { color: themeColors.red },
});

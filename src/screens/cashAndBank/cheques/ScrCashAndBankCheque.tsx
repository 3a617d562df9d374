/*
 * Lists cheques in an Open and a Cleared tab, behind the permission to view cash and bank. Each
 * `ChequeSection` reports its totals upwards through `onInfo`; they are kept in `Cheques`, above
 * the tabs, and flow back down as the count on a tab and up into the header as the sum. The
 * route's `screen` param picks the first tab, and a new visit mounts the tabs again.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation, type NavigationProp } from '@react-navigation/native';

import { EChequeMode } from '@/api/cheques';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { ViewPermission } from '@/components/ViewPermission';
import { useParams } from '@/core/hooks/useParams';
import { useVisit } from '@/core/hooks/useVisit';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR } from '@/core/values';
import type { ParamsByRoute } from '@/navigation/stackRoutes';

import { ChequeSection, type ChequeInfo } from './ChequeSection';

const TITLE = 'Cheques ';

type Params = ParamsByRoute['ScrCashAndBankCheque'];

/** The cheques that were received and issued: those still to be cleared, and the others. */
export const ScrCashAndBankCheque = () => (
  <ViewPermission permission="cash_and_bank_view" title={TITLE}>
    <Cheques />
  </ViewPermission>
);

function Cheques() {
  // Only 'Cleared' leads to the second tab; any other value, or none, starts on the open cheques.
  const { screen = 'Open' } = useParams<'ScrCashAndBankCheque'>();
  const navigation = useNavigation<NavigationProp<{ ScrCashAndBankCheque: Params }>>();
  const visit = useVisit();
  // This state is outside the keyed `Tabs`, so it outlives their remount and holds the last totals
  // until a section reports again.
  const [info, setInfo] = useState<ChequeInfo>();
  // `void` makes the effect return undefined, since React would take a returned value for a
  // cleanup function. The event is sent once for each value of `visit`.
  useEffect(() => void trackMarketingEvent(MarketingEvent.CashAndBank_ViewCheques_Landed), [visit]);
  // A sum of 0 counts as no sum here, so the header stays empty then and `Sum` never has to word a
  // zero.
  return (
    <MoleculeScreen title={TITLE} helpSection={false} rightComponent={info?.cheque_amt_sum ? <Sum {...info} /> : undefined}>
      {/* Each visit starts with the tab that the route names, and with nothing searched or filtered. */}
      <Tabs
        key={visit}
        first={screen === 'Cleared' ? EChequeMode.closed : EChequeMode.open}
        info={info}
        onInfo={setInfo}
        onReverted={() => navigation.setParams({ screen: 'Open' })}
      />
    </MoleculeScreen>
  );
}

type TabsProps = { first: EChequeMode; info?: ChequeInfo; onInfo: (info: ChequeInfo) => void; onReverted: () => void };

/**
 * `first` only seeds the state. A changed route param therefore moves the tab only when the key
 * changes too.
 */
function Tabs({ first, info, onInfo, onReverted }: TabsProps) {
  const [tab, setTab] = useState(first);
  // The totals describe one type of cheque at a time, so only the matching tab gets a count. With
  // 7 open cheques reported, Open shows 7 and Cleared shows none; a total of 0 shows no number
  // either.
  const tabOf = (id: EChequeMode, label: string) => ({
    id,
    label,
    count: info?.cheque_type === id && info.total_cheques > 0 ? info.total_cheques : undefined,
  });
  return (
    <>
      <MoleculeTabs
        tabs={[tabOf(EChequeMode.open, 'Open'), tabOf(EChequeMode.closed, 'Cleared')]}
        selected={tab}
        onSelect={setTab}
      />
      <MoleculeTabPanels ids={[EChequeMode.open, EChequeMode.closed]} selected={tab} onSelect={setTab}>
        {(id) => <ChequeSection cheque_type={id} getChequeInfo={onInfo} onReverted={onReverted} />}
      </MoleculeTabPanels>
    </>
  );
}

/** Below 0 more is paid by cheque than received. */
function Sum({ cheque_type, cheque_amt_sum: sum }: ChequeInfo) {
  // The sign picks the verb and the colour, and the amount itself is printed without it. A sum of
  // -500 on open cheques reads "You'll Pay: " with 500 in red; 500 on cleared ones reads "You
  // Received: " in green.
  const [start, pay, receive] =
    cheque_type === EChequeMode.open ? ["You'll ", 'Pay: ', 'Receive: '] : ['You ', 'Paid: ', 'Received: '];
  return (
    <View style={styles.sum}>
      <AtomText text={start + (sum < 0 ? pay : receive)} theme="headline_5" />
      <AtomText
        text={INR(Math.abs(sum))}
        theme="headline_4"
        customStyles={{ color: sum < 0 ? themeColors.red : themeColors.greenDarkAccent, fontFamily: themeFontFamily.semi_bold }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ sum: { alignItems: 'flex-end' } });

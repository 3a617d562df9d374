/*
 * Lists the steps for setting up the account, each with a mark for done or to do and a link to the
 * page where it is carried out. useLoaded fetches the steps, and the screen draws the list, the
 * failure or a skeleton from what it returns. Pressing a step's link runs follow, which leaves for
 * that page.
 */
import { FlatList, StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';

import { getAccountSetup, type SetUpStep } from '@/api/setUp';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, LINK_FONT, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useLoaded } from '@/core/hooks/useLoaded';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink, openRoute } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';

function follow({ deep_link }: SetUpStep) {
  // A step without a link does nothing when pressed.
  if (!deep_link) return;
  // The sale is dispatched before the navigation, so the store has changed by the time the page
  // opens. The text is looked for anywhere in the link, so parameters around it do not matter.
  if (deep_link.includes('new_sale')) store.dispatch(addNewSale());
  navigateToDeepLink(deep_link);
}

/** What is left to do until the business is ready to trade. */
export function ScrAccountSetup() {
  // Steps are carried out on other pages, so the list is asked for again when the screen comes
  // back into focus.
  const { data, failure, isSlow, tryAgain } = useLoaded(getAccountSetup, undefined, {
    reloadsOnFocus: true,
    tellsFailedReload: true,
  });
  // Back leads to the home screen from wherever this one was opened.
  useBackKey(() => {
    openRoute(HomeScreens.ScrHome);
    return true;
  });
  // The data is checked before the failure, so a list that is there stays even when a later load
  // fails. With neither, the skeleton appears only once the load is slow, and a quick one shows
  // nothing in between. A reply without steps gives an empty list.
  return (
    <MoleculeScreen title="Account Setup" helpSection={false}>
      {data ? (
        <FlatList
          data={data.setup_account_steps ?? []}
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item }) => <StepRow step={item} />}
        />
      ) : failure ? (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      ) : (
        isSlow && <AtomSkeletonLoader type="list" length={6} />
      )}
    </MoleculeScreen>
  );
}

/**
 * The link stays on steps that are done, so they can be opened again.
 */
const StepRow = ({ step }: { step: SetUpStep }) => (
  <View style={styles.row}>
    {step.is_complete ? (
      <CircleCheck size={24} color={themeColors.light} fill={themeColors.green} aria-label="Done" />
    ) : (
      <View role="img" aria-label="To do" style={styles.open} />
    )}
    <View style={styles.texts}>
      <AtomText text={step.title} fontProperty={ROW_FONT} customStyles={step.is_complete ? styles.done : undefined} />
      <AtomText text={step.subtitle} theme="headline_5" />
      <AtomText text={step.additional_action} fontProperty={LINK_FONT} onPress={() => follow(step)} />
    </View>
  </View>
);

/**
 * The open ring is 22 wide with a margin of 1 on each side, 24 in all like the check icon, so the
 * texts of both kinds of row line up.
 */
const styles = StyleSheet.create({
  row: { ...listRow, flexDirection: 'row', gap: 12 },
  open: { width: 22, height: 22, margin: 1, borderWidth: 2, borderColor: themeColors.gray5, borderRadius: 11 },
  texts: { flex: 1, gap: 2, alignItems: 'flex-start' },
  done: { color: themeColors.gray4, textDecorationLine: 'line-through' },
});

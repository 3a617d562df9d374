/*
 * Shows a row with the first three quick actions and a tile that opens a drawer with the whole
 * list. The row works on a copy of the store's list taken at set moments, while the drawer follows
 * the store directly. Both run an action through the same hook, which either calls the action's
 * own handler or first opens a question about how to enter a purchase. Each use of the hook has
 * its own question, and its drawer has to be rendered by whoever calls it.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';

import { DrawerAddPurchase } from '@/components/DrawerAddPurchase';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { startPurchase } from '@/core/purchases/openPurchase';
import { ActionData, drawIcon } from '@/core/quickActions';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { store, useAppSelector } from '@/store';
import { ActionKeys, updateActions, type QuickAction } from '@/store/quickActions';

import { ActionTile } from './ActionTile';

/**
 * Reads the store once without subscribing, so a change to the list does not move the tiles by
 * itself.
 */
const firstThree = () => store.getState().quickActions.slice(0, 3);

/** The frequent jobs, one press away, and the way to all others. */
export function QuickActionsComponent({ isFocused }: { isFocused: boolean }) {
  // The function itself is passed, not its result, so React calls it for the first render only.
  const [actions, setActions] = useState(firstThree);
  const [isDrawerOpen, setIsDrawerOpen] = useState(false);
  const { run, purchaseDrawer } = useQuickAction();
  const [wasFocused, setWasFocused] = useState(isFocused);
  // A list that an older version has kept gives way while the screen is away, not under the user's thumb.
  if (wasFocused !== isFocused) {
    // State is set during rendering here, and React renders again at once. Recording the new focus
    // first makes the condition false on that pass; without it the component would render without
    // end.
    setWasFocused(isFocused);
    if (!isFocused) setActions(firstThree());
  }
  useEffect(() => {
    // Runs after each loss of focus, and also after mounting when the screen has no focus yet.
    if (!isFocused) store.dispatch(updateActions());
  }, [isFocused]);

  return (
    <View style={styles.row}>
      {actions.map((action) => (
        <ActionTile key={action.key} title={action.title} icon={ActionData[action.key]?.icon} onPress={() => run(action)} />
      ))}
      <ActionTile title="Show all Actions" icon={allIcon} onPress={() => setIsDrawerOpen(true)} />
      <DrawerQuickActions isModalVisible={isDrawerOpen} onCloseModal={() => setIsDrawerOpen(false)} />
      {purchaseDrawer}
    </View>
  );
}

const allIcon = drawIcon(LayoutGrid);

/** All quick actions. Its question about a purchase stays open when the drawer itself has closed. */
function DrawerQuickActions({ isModalVisible, onCloseModal }: Pick<DrawerProps, 'isModalVisible' | 'onCloseModal'>) {
  const actions = useAppSelector((state) => state.quickActions);
  // Compared with true, so the reports action stays hidden as well while the permission is
  // undefined.
  const maySeeReports = useAppSelector((state) => state.business.business.business_reports_view === true);
  const { run, purchaseDrawer } = useQuickAction();
  return (
    <>
      <MoleculeBottomDrawer
        modalTitle={ovStrings.dashboard.quick_actions}
        closeButtonText="Dismiss"
        isModalVisible={isModalVisible}
        onCloseModal={onCloseModal}
      >
        <View style={styles.grid}>
          {actions
            .filter(({ key }) => key !== ActionKeys.business_reports || maySeeReports)
            .map((action) => (
              <ActionTile
                key={action.key}
                title={action.title}
                icon={ActionData[action.key]?.icon}
                onPress={() => {
                  // For a purchase this only raises the question, so the list can close right
                  // after it.
                  run(action);
                  onCloseModal?.();
                }}
              />
            ))}
        </View>
      </MoleculeBottomDrawer>
      {purchaseDrawer}
    </>
  );
}

/** Runs a quick action, or first asks how the purchase is to be entered. */
function useQuickAction() {
  const [isAsking, setIsAsking] = useState(false);
  // The question can be reached only through ifAllowed with the purchase_view permission; the
  // other actions go to their handlers without this check.
  const ask = ifAllowed('purchase_view', () => setIsAsking(true));
  // An action whose key has no entry in ActionData does nothing when pressed.
  const run = (action: QuickAction) => {
    if (action.is_open_modal) ask();
    else ActionData[action.key]?.action(action);
  };
  // The answer starts the purchase with the chosen field and then closes the question; dismissing
  // it closes it without starting one.
  const purchaseDrawer = (
    <DrawerAddPurchase
      isModalVisible={isAsking}
      onCloseModal={() => setIsAsking(false)}
      onSave={({ field }) => {
        startPurchase(field, { params: { isQuickAction: true } });
        setIsAsking(false);
      }}
    />
  );
  return { run, purchaseDrawer };
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 8, paddingVertical: 16, backgroundColor: themeColors.light },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16, paddingHorizontal: 8, paddingVertical: 16 },
});

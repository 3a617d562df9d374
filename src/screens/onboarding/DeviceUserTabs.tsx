/*
 * Sorts users into three role tabs and lists the users of the selected tab as foldable cards. The
 * parent owns the selected tab and the open user, while this component owns which cards are
 * unfolded. A press on a card updates both, and the layout event that follows scrolls the opened
 * card into view. The role order of `splitByRole` and the order of the tabs must agree, because
 * both are addressed by the same index.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import type { DeviceUser, UserDevice } from '@/api/session';
import { AtomText } from '@/components/AtomText';
import { DeviceUserCard } from '@/components/DeviceUserCard';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { UserRole } from '@/store/business';

/** Of owners, admins and employees. */
export type UsersByRole = DeviceUser[][];

/**
 * Yields three lists, some perhaps empty, in the order owner, admin, employee. `Number` lets an id
 * that arrives as text match too. A user with some other role appears in none of them.
 */
export const splitByRole = (users: DeviceUser[]): UsersByRole =>
  [UserRole.owner, UserRole.admin, UserRole.employee].map((role) =>
    users.filter((user) => Number(user.business_user_role_id) === role),
  );

type Props = {
  users: UsersByRole;
  tab: number;
  onChangeTab: (tab: number) => void;
  /** The user last opened or acted on, who is kept in view. */
  openUser?: number;
  /**
   * Gets `undefined` when a card is folded, so that its layout change does not scroll the list.
   */
  onOpenUser: (id: number | undefined) => void;
  onLogout: (device: UserDevice, user: DeviceUser) => void;
};

export function DeviceUserTabs({ users, tab, onChangeTab, openUser, onOpenUser, onLogout }: Props) {
  const list = useRef<ScrollView>(null);
  // The first user of each role starts unfolded.
  const [unfolded, setUnfolded] = useState(() => users.map(([first]) => first?.business_user_id));
  const { more } = ovStrings;
  const tabs = [
    { label: more.manageUsers.owner, emptyText: ovStrings.no_owner_logins },
    { label: more.manageUsers.admin, emptyText: ovStrings.no_admin_logins },
    { label: more.manageUsers.employee, emptyText: ovStrings.no_employee_logins },
  ];

  // One list of ids serves all tabs, so cards stay unfolded when the tab changes. A role without
  // users contributes `undefined` at the start, which matches no user.
  const fold = (id: number) => {
    const isUnfolded = unfolded.includes(id);
    setUnfolded(isUnfolded ? unfolded.filter((other) => other !== id) : [...unfolded, id]);
    onOpenUser(isUnfolded ? undefined : id);
  };

  return (
    <>
      <MoleculeTabs
        tabs={tabs.map(({ label }, id) => ({ id, label }))}
        selected={tab}
        onSelect={onChangeTab}
        lineColor={themeColors.primary}
      />
      <ScrollView key={tab} ref={list} style={styles.scroll} contentContainerStyle={styles.list}>
        {users[tab].map((user) => (
          <DeviceUserCard
            key={user.business_user_id}
            user={user}
            isUnfolded={unfolded.includes(user.business_user_id)}
            onPress={() => fold(user.business_user_id)}
            onLogout={(device) => onLogout(device, user)}
            onLayout={({ nativeEvent }) => {
              // Unfolding changes the height of the card and so brings a layout event here. Cards
              // that merely move because of it must not scroll the list.
              if (user.business_user_id !== openUser) return;
              // Leaves a margin of 10 above the card: one at 240 scrolls to 230.
              list.current?.scrollTo({ y: nativeEvent.layout.y - 10, animated: true });
            }}
          />
        ))}
        {users[tab].length === 0 && (
          <View style={styles.empty}>
            <AtomText text={tabs[tab].emptyText} fontProperty={{ customStyle: { color: themeColors.gray4 } }} />
          </View>
        )}
      </ScrollView>
    </>
  );
}

/**
 * `flexGrow` on the list gives the empty text a full height to be centred in.
 */
const styles = StyleSheet.create({
  scroll: { flex: 1 },
  list: { flexGrow: 1, gap: 12, padding: 16 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});

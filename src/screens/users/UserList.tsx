import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import UsersRound from 'lucide-react-native/icons/users-round';

import type { DeviceUser, UserDevice } from '@/api/session';
import { DeviceUserCard } from '@/components/DeviceUserCard';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';

type Props = {
  users: DeviceUser[];
  emptyText: string;
  actionOf: (user: DeviceUser) => { title: string; onPress: () => void } | undefined;
  onLogout: (device: UserDevice) => void;
};

/** The users of one role, one of them unfolded at most. */
export function UserList({ users, emptyText, actionOf, onLogout }: Props) {
  // By its record: what is loaded anew comes folded.
  const [unfolded, setUnfolded] = useState<DeviceUser>();
  if (users.length === 0) return <MoleculeEmptyList icon={UsersRound} text={emptyText} />;
  return (
    <ScrollView contentContainerStyle={styles.list}>
      {users.map((user) => {
        const isUnfolded = user === unfolded;
        return (
          <DeviceUserCard
            key={user.business_user_id}
            user={user}
            isUnfolded={isUnfolded}
            onPress={user.devices?.length ? () => setUnfolded(isUnfolded ? undefined : user) : undefined}
            onLogout={onLogout}
            action={actionOf(user)}
          />
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ list: { gap: 12, padding: 16 } });

/*
 * Checks on mounting whether contacts may be written. If so, getContacts runs at once; if not, a
 * drawer opens unless the stored flag says that the question was answered. Both buttons set that
 * flag, and "Allow" also runs getContacts.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { getContacts } from '@/core/deviceServices';
import { themeFontFamily } from '@/core/theme';
import { hasPermission } from '@/platform/permissions';
import { store } from '@/store';
import { setContactDrawerOpenedOnce } from '@/store/application';

/** Asks once whether the support's number may be kept in the phone book. With the permission it is kept up to date. */
export function GrantContactPermissionDrawer({ isFocused }: { isFocused: boolean }) {
  // Kept apart from isFocused: the drawer hides while the screen is out of focus and returns with
  // it, still unanswered.
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    // Read directly from the store because it matters once, on mounting; later changes need no new
    // drawing.
    const { contactDrawerOpenedOnce } = store.getState().application;
    void hasPermission('writeContacts').then((isAllowed) => {
      if (isAllowed) void getContacts();
      else if (!contactDrawerOpenedOnce) setIsOpen(true);
    });
  }, []);
  // Closing the drawer without a button skips this, so the flag stays unset and the question can
  // return at the next mounting.
  const answer = () => {
    store.dispatch(setContactDrawerOpenedOnce(true));
    setIsOpen(false);
  };
  return (
    <MoleculeBottomDrawer
      modalTitle="Help us serve you better!"
      isModalVisible={isOpen && isFocused}
      onCloseModal={() => setIsOpen(false)}
      footer={
        <DrawerAnswers
          left={{ title: 'Maybe Later', onPress: answer }}
          right={{
            title: 'Allow',
            // The drawer closes first and does not wait for getContacts.
            onPress() {
              answer();
              void getContacts();
            },
          }}
        />
      }
    >
      <Text style={styles.text}>
        <AtomText text="We are trying to save" />
        <AtomText text=" 'Orvanta Support' " fontProperty={{ customStyle: { fontFamily: themeFontFamily.semi_bold } }} />
        <AtomText text="contact in your Phonebook" />
      </Text>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({ text: { padding: 16 } });

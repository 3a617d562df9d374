/*
 * Lists the phone book, narrowed by a search text, and hands the chosen contact to the customer
 * form. The contacts are read once on mount and kept in state; each render filters them anew by
 * the text, so typing never reads the phone book again. Choosing a row navigates with the name and
 * number as route parameters.
 */
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import BookUser from 'lucide-react-native/icons/book-user';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { SearchBand } from '@/components/search/SearchBand';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { rootNavigate } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { dragToDismiss } from '@/platform/dragToDismiss';

import { findContacts, readContacts, type Contact } from './contacts';

/** Takes a new customer's name and number from the phone book. */
export function ScrSearchContact() {
  const params = useParams<'ScrSearchContact'>();
  // The route's name only seeds the search; later changes of the parameter do not overwrite what
  // was typed.
  const [searchText, setSearchText] = useState(params.customerName ?? '');
  const [contacts, setContacts] = useState<Contact[]>([]);
  useEffect(() => {
    // Needs no catch: `readContacts` turns a failure into an empty list.
    void readContacts().then(setContacts);
  }, []);

  // The view 0 is falsy, so a customer form that is already open is not started anew but takes the
  // contact into what it holds.
  const pick = ({ contact_name, mobile_number }: Contact) =>
    rootNavigate(SalesScreens.ScrAddCustomer, {
      contact: { contact_name, mobile_number },
      fromScreen: SalesScreens.ScrSearchContact,
      view: 0,
    });

  // With no text an empty list shows no message, also when the permission was refused. 'handled'
  // lets a tap reach a row while the keyboard is up, instead of only closing it.
  return (
    <MoleculeScreen title={ovStrings.bills.contact} helpSection={false}>
      <SearchBand
        placeholder={ovStrings.bills.search_customer_placeholder}
        autoFocus
        value={searchText}
        onTypeComplete={setSearchText}
      />
      <FlatList
        data={findContacts(contacts, searchText)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <ContactRow contact={item} onPress={() => pick(item)} />}
        ListEmptyComponent={searchText ? <MoleculeEmptyList text={ovStrings.bills.no_contacts_found} icon={BookUser} /> : null}
        contentContainerStyle={styles.rows}
        keyboardShouldPersistTaps="handled"
        {...dragToDismiss}
      />
    </MoleculeScreen>
  );
}

/**
 * `Array.from` splits by code points, so a name that begins with an emoji does not yield half a
 * character.
 */
const ContactRow = ({ contact, onPress }: { contact: Contact; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <View aria-hidden style={[styles.badge, { backgroundColor: contact.backgroundColor }]}>
      <AtomText text={Array.from(contact.contact_name)[0]} customStyles={styles.initial} />
    </View>
    <View style={styles.texts}>
      <AtomText text={contact.contact_name} ellipsis fontProperty={ROW_FONT} />
      <AtomText text={contact.mobile_number} theme="headline_5" />
    </View>
    <RowArrow />
  </AtomPressable>
);

const styles = StyleSheet.create({
  rows: { flexGrow: 1 },
  row: { ...listLine, minHeight: 72, paddingVertical: 8 },
  badge: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  initial: { color: themeColors.light, fontFamily: themeFontFamily.medium, fontSize: 20 },
  texts: { flex: 1 },
});

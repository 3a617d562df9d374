/*
 * First step of a new ticket: loads the support categories and lists them with name and
 * description. Pressing one opens the form and hands it the whole category object, so the form
 * needn't load anything about it. Until the categories are there, the screen shows a skeleton or a
 * failure with a way to try again.
 */
import { FlatList, StyleSheet, View } from 'react-native';

import { getTicketMetadata, type TicketCategory } from '@/api/tickets';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { HintBand } from '@/components/HintBand';
import { listLine } from '@/components/lists/listRow';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

/** What a new ticket is about. */
export function ScrTicketType() {
  // The loader has no parameter to vary, hence the constant `null`.
  const { data, failure, isSlow, tryAgain } = useLoaded(getTicketMetadata, null);
  // The order of the cases matters: data wins over a failure, and only `undefined` means that
  // nothing has failed, so even an empty failure message leads to the retry view. The skeleton
  // waits for `isSlow`; a quick answer replaces an empty area without a flicker.
  return (
    <MoleculeScreen title={ovStrings.more.tickets.new_support_ticket} helpSection={false}>
      <HintBand text="Select a Support Category from below" />
      {data ? (
        <FlatList
          data={data.ticket_categories ?? []}
          keyExtractor={({ ticket_category_id }) => String(ticket_category_id)}
          renderItem={({ item }) => <Category category={item} />}
        />
      ) : failure === undefined ? (
        isSlow && <AtomSkeletonLoader type="list" length={6} />
      ) : (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      )}
    </MoleculeScreen>
  );
}

/**
 * The form reads id, name and priority from this object, so passing only an id would leave it
 * without a category name to show.
 */
const Category = ({ category }: { category: TicketCategory }) => (
  <AtomPressable onPress={() => openRoute(MoreScreens.ScrAddNewTicket, { ticket_type: category })} style={styles.row}>
    <View style={styles.texts}>
      <AtomText text={category.ticket_category_name} fontProperty={ROW_FONT} customStyles={styles.name} />
      <AtomText text={category.ticket_category_desc} theme="headline_5" customStyles={styles.muted} />
    </View>
    <RowArrow />
  </AtomPressable>
);

/**
 * `minHeight` stands after the spread so that it wins over one in `listLine`.
 */
const styles = StyleSheet.create({
  row: { ...listLine, minHeight: 64 },
  texts: { flex: 1, gap: 2 },
  // Only first letters change: GST stays GST.
  name: { textTransform: 'capitalize' },
  muted: { color: themeColors.gray4 },
});

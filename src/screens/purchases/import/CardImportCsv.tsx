/*
 * Draws one row of an imported file as a card: the name the file gives, the catalogue product it
 * is mapped to, and the candidates to choose from. The card holds no state. Presses go through a
 * shared ref of actions together with the row, and the card changes when its owner passes a new
 * row object. This lets a long list redraw the cards whose rows changed and skip the others.
 */
import { memo, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';
import Search from 'lucide-react-native/icons/search';
import Trash2 from 'lucide-react-native/icons/trash-2';

import type { MappingCandidate } from '@/api/purchaseImport';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { themeColors, themeFontFamily } from '@/core/theme';
import { toTitleCase } from '@/core/values';

import { ChipImportCsv } from './ChipImportCsv';
import type { ImportRow } from './importRow';

/**
 * What a card can ask of the list. Each action receives the whole row, so one set of handlers
 * serves every card.
 */
export type CardActions = {
  onProductSelected: (row: ImportRow, product: MappingCandidate) => void;
  onRemoveCurrentProduct: (row: ImportRow) => void;
  onSearch: (row: ImportRow) => void;
  onCreateNew: (row: ImportRow) => void;
};

/**
 * `actions` is a ref so that the prop stays the same object while its handlers change. Plain
 * functions made at each render would defeat `memo`. For the same reason a changed row has to come
 * as a new object, since a row altered in place would not be drawn again.
 */
type Props = { productInfo: ImportRow; index: number; actions: RefObject<CardActions> };

/** What the distributor calls a product, and which product of the catalogue that is. */
export const CardImportCsv = memo(function CardImportCsv({ productInfo, index, actions }: Props) {
  const { csv_medicine_name, main_mapping, mappings, close_mapping } = productInfo;
  // Handlers look up `actions.current` at the press and not while drawing, so a card that was
  // skipped by `memo` still calls the newest ones. The number counts from 1: index 0 shows as 1.
  // Without a main mapping the field gets a yellow ground and a search icon. The offer to create a
  // product goes away when `close_mapping` is exactly true; undefined or null leaves it in place.
  return (
    <View role="group" aria-label={`${index + 1}, ${csv_medicine_name}`} style={styles.card}>
      <View style={styles.head}>
        <View style={styles.name}>
          <AtomText text="Name from File" theme="headline_5" customStyles={styles.caption} />
          <AtomText text={csv_medicine_name} fontProperty={ROW_FONT} />
        </View>
        <View style={styles.number}>
          <AtomText text={index + 1} theme="headline_5" customStyles={styles.digits} />
        </View>
        <AtomPressable
          aria-label={`Remove ${csv_medicine_name}`}
          onPress={() => actions.current.onRemoveCurrentProduct(productInfo)}
        >
          <Trash2 size={20} color={themeColors.dark} />
        </AtomPressable>
      </View>

      <View style={[styles.mapping, !main_mapping && styles.unmapped]}>
        <AtomTextGroupInput
          componentTitle="Product Mapping"
          inpPlaceholder="Search To Map"
          isKeyboardOpenOnClick
          inpValue={toTitleCase(main_mapping?.label)}
          componentDescription={toTitleCase(main_mapping?.medicine_company_name)}
          rightIcon={main_mapping ? undefined : <Search size={24} color={themeColors.dark} />}
          onPress={() => actions.current.onSearch(productInfo)}
          marginBottom={0}
        />
      </View>

      <AtomText text="Select One to Map" theme="headline_5" customStyles={styles.caption} />
      {mappings?.length ? (
        <ChipImportCsv
          productList={mappings}
          mainProduct={main_mapping}
          onProductSelect={(product) => actions.current.onProductSelected(productInfo, product)}
        />
      ) : null}
      {close_mapping !== true && (
        <AtomPressable onPress={() => actions.current.onCreateNew(productInfo)} style={styles.create}>
          <Plus size={18} color={themeColors.secondary} />
          <AtomText text="Click to Create New" fontProperty={ROW_FONT} customStyles={styles.link} />
        </AtomPressable>
      )}
    </View>
  );
});

/**
 * In `mapping` the side margin of -8 cancels the padding of 8: the coloured ground reaches beyond
 * the text above it, while the field inside stays in line with the card.
 */
const styles = StyleSheet.create({
  card: { paddingHorizontal: 16, paddingVertical: 12, borderTopWidth: 8, borderTopColor: themeColors.gray2 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 20 },
  name: { flex: 1 },
  caption: { color: themeColors.gray4 },
  number: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  digits: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
  mapping: { marginHorizontal: -8, marginVertical: 8, padding: 8, borderRadius: 8 },
  unmapped: { backgroundColor: themeColors.yellowLight },
  create: { alignSelf: 'flex-start', minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  link: { color: themeColors.secondary },
});

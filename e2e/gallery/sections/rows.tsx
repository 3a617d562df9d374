/*
 * Shows pressable rows, accordions, a navigation card and information blocks, with a line at the
 * top naming the last one pressed. The rows, the card and the blocks write a word to `note`, while
 * the accordions share `open`, so at most one of them is expanded.
 */
import { useState } from 'react';
import { View } from 'react-native';
import MapPin from 'lucide-react-native/icons/map-pin';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPill } from '@/components/AtomPill';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeNavigationCard } from '@/components/MoleculeNavigationCard';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { themeColors } from '@/core/theme';

import { Group, LARGE_AMOUNT, LONG_NAME } from '../parts';

/**
 * The negative margin lets the rows run 16 wider on both sides, which is why the bare texts add a
 * left margin of 16 themselves. The navigation card is wrapped in AtomPressable, which takes the
 * press for it.
 */
export function Rows() {
  // Holds the label of the expanded accordion, or null for none. The same string has to appear in
  // `isExpanded`, in `toggle` and in the condition that draws the section's content, which is a
  // sibling of the accordion and not its child.
  const [open, setOpen] = useState<string | null>('Invoice Amount');
  // Pressing the same row twice leaves the text unchanged, so a repeated press can't be seen. The
  // disabled block has a handler too: if a press got through, the line would read "disabled".
  const [note, setNote] = useState('');
  // Returns a handler for one label. With 'Invoice Amount' open, pressing 'Bill Discount' stores
  // that name and so folds the first; pressing it again stores null and both are folded.
  const toggle = (name: string) => () => setOpen(open === name ? null : name);
  return (
    <View style={{ marginHorizontal: -16 }}>
      <AtomText text={`Pressed: ${note}`} marginLeft={16} />
      <BillRowSection
        title="Edit Batch"
        leftIcon={<Pencil size={24} color={themeColors.dark} />}
        rightIcon={<RowArrow />}
        onPress={() => setNote('edit')}
      />
      <BillRowSection
        title="Merge and Delete"
        theme="primary"
        tag={<AtomPill text="New" />}
        details={`The entries of ${LONG_NAME} move to another customer`}
        bottomInfo={[{ label: 'Balance', value: LARGE_AMOUNT }]}
        leftIcon={<Trash2 size={24} color={themeColors.dark} />}
        rightIcon={<RowArrow />}
        onPress={() => setNote('merge')}
      />
      <View style={{ height: 24 }} />
      <MoleculeAccordion
        label="Bill Discount"
        isActionTextVisible
        actionText="Add"
        isExpanded={open === 'Bill Discount'}
        onExpand={toggle('Bill Discount')}
      />
      <MoleculeAccordion
        label="Invoice Amount"
        valueText={LARGE_AMOUNT}
        rhsTextStyle={{ fontTheme: 'headline_3' }}
        isExpanded={open === 'Invoice Amount'}
        onExpand={toggle('Invoice Amount')}
      />
      {open === 'Invoice Amount' && <AtomText text="The section's content" marginLeft={16} marginTop={16} />}
      <View style={{ height: 24 }} />
      <AtomPressable onPress={() => setNote('card')}>
        <MoleculeNavigationCard header="Why I need Online Store Settings" details="Video Tutorial" />
      </AtomPressable>
      <TransactionAdditionalInfo
        infoTitle="Address"
        leftIcon={<MapPin size={24} color={themeColors.dark} />}
        addedInformation={[
          '12, Second Main Road, Jayanagar',
          { label: 'Pin code', value: '560041' },
          { label: 'District', value: LONG_NAME },
        ]}
        onPressTitleRow={() => setNote('title row')}
        onEdit={() => setNote('edit address')}
      />
      <Group title="" isWide>
        <TransactionAdditionalInfo infoTitle="Opening Balance" onPressTitleRow={() => setNote('balance')} />
        <TransactionAdditionalInfo infoTitle="Disabled" isDisabled onPressTitleRow={() => setNote('disabled')} />
      </Group>
    </View>
  );
}

/*
 * Draws a column of outline buttons, one for each entry of `names`, and one drawer for each entry,
 * so that any of them can be opened by hand. A single state value holds the name of the open
 * drawer, and the helper `drawer` turns it into the visibility and close props that are spread
 * into each one. As the state has room for one name, two of these drawers cannot be open together;
 * the confirmation nested in 'outer' has a flag of its own for that reason. Nothing typed or
 * chosen is stored: the buttons inside close a drawer, open the inner one or show a message.
 */
import { useState } from 'react';
import { TextInput, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { BillRowSection } from '@/components/BillRowSection';
import { DrawerScanImageOrBarcode } from '@/components/DrawerScanImageOrBarcode';
import { DrawerVideo } from '@/components/DrawerVideo';
import { DrawerWhatsThis } from '@/components/DrawerWhatsThis';
import { GrantNotificationPermissionDrawer } from '@/components/GrantNotificationPermissionDrawer';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { showSuccess } from '@/core/messages';
import { themeColors } from '@/core/theme';

import { LARGE_AMOUNT, LONG_NAME } from '../parts';

/**
 * The order here is the order of the buttons, and `as const` turns the entries into the union that
 * types the open state and the argument of `drawer`. A misspelt name in a drawer therefore fails
 * to compile, while a name added here without a drawer compiles and gives a button that shows
 * nothing. Names also serve as React keys, so they have to stay unique.
 */
const names = [
  'confirmation',
  'options',
  'form',
  'full height',
  'outer',
  'locked',
  'explanation',
  'permission',
  'notifications',
  'video',
  'barcode tip',
  'picture tip',
] as const;

/**
 * The input gets neither a value nor a change handler, so it keeps its own text and this code
 * can't read it. The label is repeated in `aria-label` because the visible text is a separate
 * element and would not name the input for accessibility tools.
 */
const Field = ({ label }: { label: string }) => (
  <View style={{ marginBottom: 24 }}>
    <AtomText text={label} theme="headline_5" />
    <TextInput
      aria-label={label}
      style={{ height: 56, borderWidth: 1, borderRadius: 8, paddingHorizontal: 16, borderColor: themeColors.gray3 }}
    />
  </View>
);

export function Drawers() {
  // Null means that nothing is open. Pressing 'form' while 'options' is stored replaces the name,
  // so one drawer hides and the other shows in the same render.
  const [open, setOpen] = useState<(typeof names)[number] | null>(null);
  // Kept apart from `open`, since storing the inner drawer there would replace 'outer' and hide
  // the parent that contains it. Closing the inner one clears this flag alone and leaves 'outer'
  // showing.
  const [inner, setInner] = useState(false);
  // The result is spread first in each drawer, so props written after it would win over these two.
  const drawer = (name: (typeof names)[number]) => ({ isModalVisible: open === name, onCloseModal: () => setOpen(null) });
  // One element placed in both 'form' and 'locked'; React mounts a separate button at each place.
  // In 'locked', where the close button, the back press and the outside touch are switched off by
  // props, this button is what sets the state back to null.
  const addButton = <AtomButton state="primary" title="Add" onPress={() => setOpen(null)} />;
  return (
    <View style={{ gap: 8 }}>
      {names.map((name) => (
        <AtomButton key={name} state="outline" title={name} onPress={() => setOpen(name)} />
      ))}
      <MoleculeConfirmationDrawer
        {...drawer('confirmation')}
        confirmationDescription="Are you sure you want to go back? Please note that all progress would be lost"
        cancelText="No, wait here"
        confirmationText="Yes, go back"
        onDelete={() => setOpen(null)}
      />
      <MoleculeBottomDrawer {...drawer('options')} modalTitle="Batch Options">
        {[Pencil, Trash2].map((Icon, index) => (
          <BillRowSection
            key={index}
            title={['Edit Batch', 'Delete Batch'][index]}
            leftIcon={<Icon size={24} color={themeColors.dark} />}
            rightIcon={<RowArrow />}
            onPress={() => setOpen(null)}
          />
        ))}
      </MoleculeBottomDrawer>
      <MoleculeBottomDrawer {...drawer('form')} modalTitle="Add Custom Charge">
        <View style={{ padding: 16 }}>
          <Field label="Type of Charge" />
          <Field label="Enter Amount" />
          {addButton}
        </View>
      </MoleculeBottomDrawer>
      <MoleculeBottomDrawer
        {...drawer('full height')}
        isFullHeight
        modalTitle={LONG_NAME}
        footer={
          <MoleculeActionBar
            caption="Amount"
            amount={LARGE_AMOUNT}
            button={{ title: 'Add', onPress: () => showSuccess('Batch Synced Successfully') }}
          />
        }
      >
        <View style={{ padding: 16 }}>
          {Array.from({ length: 10 }, (_, index) => (
            <Field key={index} label={`Field ${index + 1}`} />
          ))}
        </View>
      </MoleculeBottomDrawer>
      <MoleculeBottomDrawer {...drawer('outer')} modalTitle="Outer" closeButtonText="Clear All">
        <View style={{ padding: 16 }}>
          <Field label="Name" />
          <AtomButton state="primary" title="Open the inner one" onPress={() => setInner(true)} />
          <MoleculeConfirmationDrawer
            isModalVisible={inner}
            onCloseModal={() => setInner(false)}
            confirmationDescription="Only this one closes."
            onDelete={() => setInner(false)}
          />
        </View>
      </MoleculeBottomDrawer>
      <MoleculeBottomDrawer
        {...drawer('locked')}
        modalTitle="Only the button closes"
        hideCloseButton
        headerCenter
        boldHeader
        disableHardWareBackPress
        disableTouchOutsideToClose
      >
        <View style={{ padding: 16 }}>{addButton}</View>
      </MoleculeBottomDrawer>
      <DrawerWhatsThis
        {...drawer('explanation')}
        headContent="Delivery Challan"
        bodyContent="Goods that leave the shop before their invoice is written travel with a challan."
      />
      <GrantPermissionDrawer {...drawer('permission')} permissionType={PermissionType.photos_and_videos} />
      <GrantNotificationPermissionDrawer {...drawer('notifications')} />
      <DrawerVideo {...drawer('video')} header={`How to import: ${LONG_NAME}`} />
      <DrawerScanImageOrBarcode {...drawer('barcode tip')} header="Where to find item barcode?" is_scan_barcode />
      <DrawerScanImageOrBarcode {...drawer('picture tip')} header="How to take the picture?" />
    </View>
  );
}

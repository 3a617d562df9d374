/*
 * Mounts the four drawers of a bill and lets one value from the caller decide which of them is
 * visible, so no two are shown together. It keeps no state: each drawer closes through the same
 * `close`.
 */
import type { ComponentProps } from 'react';

import { DrawerSelectWithGST } from '@/components/DrawerSelectWithGST';
import { DrawerWhatsThis } from '@/components/DrawerWhatsThis';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { ovStrings } from '@/core/strings';

import { CustomChargeDrawer } from './CustomChargeDrawer';

type Props = {
  /**
   * Compared with four names; with another value, `undefined` for instance, all four stay hidden.
   */
  drawer: unknown;
  close: () => void;
  /**
   * Picked props, as they are spread after the visibility and `close`: the type keeps a caller
   * from replacing those two.
   */
  gst: Pick<ComponentProps<typeof DrawerSelectWithGST>, 'heading' | 'isGst' | 'onChangeGstType'>;
  charge: Pick<ComponentProps<typeof CustomChargeDrawer>, 'fromScreen' | 'data' | 'onSave'>;
  deletion: { question: string; onDelete: () => void };
};

/** What every bill can open: 'challan' explains one, 'gst' and 'charge' change the bill, 'delete' asks before the deed. */
export const BillDrawers = ({ drawer, close, gst, charge, deletion }: Props) => (
  <>
    <DrawerWhatsThis
      isModalVisible={drawer === 'challan'}
      onCloseModal={close}
      headContent="What is a Delivery Challan?"
      bodyContent={ovStrings.parties.whats_this_purchase}
    />
    <DrawerSelectWithGST isModalVisible={drawer === 'gst'} onCloseModal={close} {...gst} />
    <CustomChargeDrawer isModalVisible={drawer === 'charge'} onCloseModal={close} {...charge} />
    <MoleculeConfirmationDrawer
      isModalVisible={drawer === 'delete'}
      onCloseModal={close}
      confirmationDescription={deletion.question}
      onDelete={() => {
        // Closing comes first, so a drawer that `onDelete` opens is not closed again.
        close();
        deletion.onDelete();
      }}
    />
  </>
);

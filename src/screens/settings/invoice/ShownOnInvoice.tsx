/*
 * A settings row that shows the current choice and opens a drawer to change it. It keeps only
 * whether the drawer is open: the choice belongs to the parent, and a missing one counts as
 * hidden.
 */
import { useState } from 'react';

import { MoleculeShowHideDrawer } from '@/components/MoleculeShowHideDrawer';
import { ovStrings } from '@/core/strings';

import { SettingAction, SettingRow } from '../SettingRow';

/**
 * These labels also identify the options: the drawer's answer is compared with show, so the two
 * texts must differ.
 */
const { show, hide } = ovStrings.more.salesSettings;

type Props = { title: string; isShown?: boolean; onChoose: (isShown: boolean) => void };

/** Whether the invoice carries something. */
export function ShownOnInvoice({ title, isShown = false, onChoose }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <SettingRow title={title}>
        <SettingAction title={title} value={isShown ? show : hide} onPress={() => setIsOpen(true)} />
      </SettingRow>
      <MoleculeShowHideDrawer
        heading={title}
        options={[
          { label: show, is_selected: isShown },
          { label: hide, is_selected: !isShown },
        ]}
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        onPress={({ label }) => {
          setIsOpen(false);
          onChoose(label === show);
        }}
      />
    </>
  );
}

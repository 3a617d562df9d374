/*
 * Draws a header that toggles its content, which is mounted only while open, so state held inside
 * the children is lost on closing.
 */
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { fieldRows } from './inputs/fieldRows';
import { MoleculeAccordion } from './MoleculeAccordion';
import { useRevealed } from './RevealingScroll';

/** A part of a tab that opens and closes. */
export function Section({ label, startsOpen = false, children }: { label: string; startsOpen?: boolean; children: ReactNode }) {
  const [isOpen, setIsOpen] = useState(startsOpen);
  // Scrolls only on a change from closed to open, so a section that starts open moves nothing.
  const section = useRevealed(isOpen);
  return (
    <View ref={section} collapsable={false}>
      <MoleculeAccordion label={label} isExpanded={isOpen} onExpand={() => setIsOpen(!isOpen)} />
      {isOpen && <View style={[fieldRows.block, fieldRows.first]}>{children}</View>}
    </View>
  );
}

/*
 * Shows a legal document as a scrolling list of rows that unfold their text when pressed. The
 * preface has a flag of its own, and the sections carry theirs in a copy of the document's list
 * held in state. A press on a FoldingRow calls back into the view, which changes that state and
 * renders the text below the row or leaves it out. The document passed in is not changed, so a
 * newly mounted view starts from the document's own flags again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { themeColors, themeFontFamily } from '@/core/theme';

import type { LegalDocument } from './legalDocument';

/**
 * The row keeps no state: the view owns isOpen and decides in onPress what changes.
 */
type RowProps = { label: string; isOpen: boolean; onPress: () => void };

/**
 * Serves the preface and the sections alike. The open state is shown twice, by the direction of
 * the chevron and by aria-expanded, which tells it to screen readers and is what the tests query.
 */
function FoldingRow({ label, isOpen, onPress }: RowProps) {
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  return (
    <AtomPressable style={styles.row} aria-expanded={isOpen} onPress={onPress}>
      <AtomText text={label} customStyles={styles.label} />
      <Chevron size={24} color={themeColors.dark} />
    </AtomPressable>
  );
}

/** A legal document to read: its preface and its sections unfold independently of one another. */
export function LegalDocumentView({ title, document }: { title: string; document: LegalDocument }) {
  // Kept apart from the sections because the preface is not part of document.data and has no
  // number.
  const [isPrefaceOpen, setIsPrefaceOpen] = useState(false);
  // The document is read on the first render only. Passing another document to a view that is
  // already mounted would change the preface but not the sections, so each screen hands over one
  // fixed document.
  const [sections, setSections] = useState(document.data);
  // Builds a new list in which only the section at this place is replaced by a copy with its flag
  // turned. flip(3) turns the fourth section and passes the others on as they are. Changing the
  // section in place would also alter the document, which is a module constant and outlives the
  // view.
  const flip = (place: number) =>
    setSections(sections.map((section, index) => (index === place ? { ...section, isOpen: !section.isOpen } : section)));

  // The header serves as the key, so no two sections of a document may share one. The number in
  // the label is the index plus one, and numberedSections counts the same way, so the row "4. …"
  // holds the clauses 4.1, 4.2 and so on. The text of a closed section is not rendered at all,
  // rather than hidden.
  return (
    <MoleculeScreen title={title} scrolls contentStyle={styles.content}>
      <FoldingRow label="Preface" isOpen={isPrefaceOpen} onPress={() => setIsPrefaceOpen(!isPrefaceOpen)} />
      {isPrefaceOpen && (
        <View style={styles.preface}>
          <AtomText text={document.prefaceHeader} customStyles={styles.prefaceHeader} />
          <AtomText text={document.prefaceBody} theme="headline_4" />
        </View>
      )}
      {sections.map(({ header, isOpen, content }, index) => (
        <View key={header}>
          <FoldingRow label={`${index + 1}. ${header}`} isOpen={isOpen} onPress={() => flip(index)} />
          {isOpen && (
            <View style={styles.text}>
              <AtomText text={content} theme="headline_4" />
            </View>
          )}
        </View>
      ))}
    </MoleculeScreen>
  );
}

/**
 * The row has a minimum height instead of a fixed one, so that a long header can wrap and make it
 * taller. The label takes the width that the chevron leaves, which keeps the chevrons aligned at
 * the right edge.
 */
const styles = StyleSheet.create({
  content: { paddingBottom: 50 },
  row: {
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 8,
    marginBottom: 4,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: themeColors.gray,
  },
  label: { flex: 1, marginRight: 12, fontFamily: themeFontFamily.semi_bold },
  text: { margin: 16 },
  preface: { paddingHorizontal: 16, paddingBottom: 16 },
  prefaceHeader: { marginVertical: 16, fontSize: 18, fontFamily: themeFontFamily.semi_bold },
});

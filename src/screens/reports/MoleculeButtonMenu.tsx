/*
 * Shows a round export button that opens a menu in a modal window at the same position. The
 * options come from the owner, and the component keeps nothing but whether the menu is open. The
 * back key, a press beside the menu and a chosen option all end in close; the chosen option then
 * also reports its id and type to the owner.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Download from 'lucide-react-native/icons/download';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { ModalWindow } from '@/components/ModalWindow';
import { themeColors, themeFontFamily } from '@/core/theme';

/**
 * The title is the React key of the row, so it must be unique within one menu. A type of 'csv'
 * makes the option depend on show_csv_option; other types are offered in any case.
 */
export type MenuOption = { icon: LucideIcon; title: string; id: number; type?: string };

type Props = {
  /** Of the button; the menu opens at the same spot. */
  position: { right: number; bottom: number };
  /**
   * Applied after position, so it can override where the menu sits without moving the button.
   */
  menuStyles?: StyleProp<ViewStyle>;
  options: MenuOption[];
  /**
   * When left out, csv options are hidden.
   */
  show_csv_option?: boolean;
  /**
   * An option without a type reports an empty string, so the handler can rely on getting a string.
   */
  onOptionClicked: (id: number, type: string) => void;
};

/** The floating button that offers what can be made of a report. */
export function MoleculeButtonMenu({ position, menuStyles, options, show_csv_option, onOptionClicked }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  // Filtered before drawing, because the dividers depend on the final count. Of three options with
  // one hidden csv, two remain, and only index 0 gets a line below it.
  const offered = options.filter(({ type }) => type !== 'csv' || show_csv_option);
  return (
    <>
      <AtomPressable
        aria-label="Export"
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        onDark
        style={[styles.button, position]}
      >
        <Download size={20} color={themeColors.light} />
        <AtomText text="EXPORT" maxGrowth={1} theme="headline_5" customStyles={styles.word} />
      </AtomPressable>
      {isOpen && (
        <ModalWindow onBackKey={close} aria-label="Export">
          <Pressable aria-label="Close" onPress={close} style={styles.layer} />
          <View role="menu" style={[styles.menu, position, menuStyles]}>
            {offered.map(({ icon: Icon, title, id, type = '' }, index) => (
              <AtomPressable
                key={title}
                role="menuitem"
                onPress={() => {
                  // Closing comes first, so the menu is already on its way out when the owner's
                  // handler starts its work or opens something else.
                  close();
                  onOptionClicked(id, type);
                }}
                style={[styles.option, index < offered.length - 1 && styles.divided]}
              >
                <Icon size={20} color={themeColors.dark} />
                <AtomText text={title} theme="headline_4" />
              </AtomPressable>
            ))}
          </View>
        </ModalWindow>
      )}
    </>
  );
}

/**
 * The layer covers the whole window to catch presses outside the menu; the menu is drawn after it
 * and therefore lies on top.
 */
const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.primary,
    boxShadow: `0 4px 16px ${themeColors.primaryAccent}`,
  },
  word: { color: themeColors.light, fontFamily: themeFontFamily.medium, fontSize: 10, lineHeight: 14 },
  layer: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: themeColors.overlayNeutral },
  menu: { position: 'absolute', paddingVertical: 4, borderRadius: 12, backgroundColor: themeColors.light },
  option: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 16 },
  divided: { borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
});

import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { DrawerAnswers } from '@/components/DrawerAnswers';
import { heldByChange, heldUntilSaved } from '@/components/HeldScreen';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackStep } from '@/core/hooks/useBackStep';
import { themeColors } from '@/core/theme';
import { INR } from '@/core/values';

type Props = {
  title: string;
  isViewed: boolean;
  /** Saved or deleted right now: not a second time until the answer is there. */
  isBusy: boolean;
  /** The last save got no answer. */
  isPerhapsDone: boolean;
  onSave: () => void;
  onEdit: () => void;
  remove: { title: string; onPress: () => void };
  /** What the account holds once this is saved. */
  preview?: { caption: string; balance?: number };
  children: ReactNode;
};

/** The frame of an entry of the accounts: to be read, with its deletion and edit, or to be filled in and saved. */
export function EntryScreen({ title, isViewed, onSave, onEdit, remove, preview, children, ...sending }: Props) {
  const stepBack = useBackStep(() => false);
  const save = { title: 'Save', onPress: onSave };
  const bar = isViewed ? (
    <View style={styles.bar}>
      <DrawerAnswers
        left={{ ...remove, iconName: <Trash2 size={20} color={themeColors.primary} /> }}
        right={{ title: 'Edit', onPress: onEdit, iconName: <Pencil size={20} color={themeColors.light} /> }}
      />
    </View>
  ) : preview ? (
    <MoleculeActionBar
      caption={preview.caption}
      amount={preview.balance === undefined ? '-' : (INR(preview.balance) ?? '-')}
      button={save}
    />
  ) : undefined;
  return (
    <MoleculeScreen
      title={title}
      helpSection={false}
      onBackPress={stepBack}
      held={isViewed ? sending.isBusy && heldByChange('entry') : heldUntilSaved('entry', sending)}
      scrolls
      bottomBar={bar}
      bottomButton={save}
    >
      {children}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ bar: { borderTopWidth: 1, borderTopColor: themeColors.gray2 } });

import { useImperativeHandle, useState, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBackKey } from '@/core/hooks/useBackKey';
import { useLongWait } from '@/core/hooks/useLongWait';
import { useUserQuestion } from '@/core/userQuestion';
import { goBack, returnOr } from '@/navigation/navigation';

import { AtomButton } from './AtomButton';
import { AtomLoader } from './AtomLoader';
import { AtomText } from './AtomText';
import { MoleculeConfirmationDrawer } from './MoleculeConfirmationDrawer';

export type Held = {
  /** Shown when the answer is long in coming. */
  awaited: string;
  /** Asked before the user leaves without it. */
  question: string;
  /** One step back unless given. */
  leave?: () => void;
  /** No answer will come: the form can be used again, and only the way back asks. */
  isOver?: boolean;
};

/** "sale", "payment". */
export const perhapsSaved = (kind: string) =>
  `This ${kind} may be saved already, as no answer came. Anything typed since is not saved. Save it again to be sure, or look for it in the list before you enter it anew.`;
export const heldBySave = (kind: string): Held => ({
  awaited: `This ${kind} is still being saved.`,
  question: `${perhapsSaved(kind)} Are you sure you want to go back?`,
});
/** The same from the press on "Save" until it is answered, by what `useSending` tells. */
export const heldUntilSaved = (kind: string, { isBusy, isPerhapsDone }: { isBusy: boolean; isPerhapsDone: boolean }) =>
  (isBusy || isPerhapsDone) && { ...heldBySave(kind), isOver: !isBusy };
/** Of a saved record, which may be deleted. */
export const heldByChange = (kind: string): Held => ({
  awaited: `The change of this ${kind} is still on its way.`,
  question: `This ${kind} may be changed or deleted already, as no answer came. Look for it in the list before you try again. Are you sure you want to go back?`,
});

export const leaveAnswers = { cancelText: 'No, wait here', confirmationText: 'Yes, go back' };

type Props = Held & { ref: Ref<{ stepBack: () => void }> };

/** Over a screen that waits for the end of a save. The way back opens only when that takes long. */
export function HeldScreen({ awaited, question, leave = () => returnOr(goBack), isOver, ref }: Props) {
  // Before that he stays: whoever leaves must look for what became of the record.
  const isSlow = useLongWait();
  const [isAsking, setIsAsking] = useState(false);
  // It waits for the user himself then.
  const isAsked = useUserQuestion() !== undefined;
  const stepBack = () => setIsAsking(isOver || isSlow);
  useBackKey(() => {
    stepBack();
    return true;
  });
  useImperativeHandle(ref, () => ({ stepBack }));
  const drawer = (
    <MoleculeConfirmationDrawer
      isModalVisible={isAsking}
      confirmationDescription={question}
      {...leaveAnswers}
      onCloseModal={() => setIsAsking(false)}
      onDelete={leave}
    />
  );
  if (isOver) return drawer;
  return (
    <AtomLoader>
      {isSlow && !isAsked && (
        <View style={styles.slow}>
          <AtomText text={`${awaited} No answer has come yet.`} textAlign="center" />
          <AtomButton state="outline" title="Go back" onPress={stepBack} />
        </View>
      )}
      {drawer}
    </AtomLoader>
  );
}

const styles = StyleSheet.create({ slow: { gap: 24, paddingHorizontal: 32, paddingTop: 24 } });

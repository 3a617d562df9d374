import { StyleSheet, View } from 'react-native';

import { hideMessage } from '@/core/messages';

import { AtomButton } from './AtomButton';
import { AtomText } from './AtomText';

type Props = {
  /** What the back end said. */
  message?: string;
  title?: string;
  onTryAgain: () => void;
};

/** Stands in the place of what could not be loaded. Of what else has failed beside it nobody wants to read on after the press. */
export const MoleculeTryAgain = ({ message, title = 'Try Again', onTryAgain }: Props) => (
  <View role="alert" style={styles.space}>
    <AtomText text={message} textAlign="center" />
    <AtomButton
      title={title}
      state="outline"
      onPress={() => {
        hideMessage();
        onTryAgain();
      }}
    />
  </View>
);

const styles = StyleSheet.create({
  space: { flexGrow: 1, justifyContent: 'center', gap: 16, padding: 16 },
});

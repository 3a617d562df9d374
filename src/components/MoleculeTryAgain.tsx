import { StyleSheet, View } from 'react-native';

import { AtomButton } from './AtomButton';
import { AtomText } from './AtomText';

type Props = {
  /** What the back end said. */
  message?: string;
  title?: string;
  onTryAgain: () => void;
};

/** Stands in the place of what could not be loaded. */
export const MoleculeTryAgain = ({ message, title = 'Try Again', onTryAgain }: Props) => (
  <View role="alert" style={styles.space}>
    <AtomText text={message} textAlign="center" />
    <AtomButton title={title} state="outline" onPress={onTryAgain} />
  </View>
);

const styles = StyleSheet.create({
  space: { flexGrow: 1, justifyContent: 'center', gap: 16, padding: 16 },
});

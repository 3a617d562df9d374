import { StyleSheet } from 'react-native';

import { AtomText } from '@/components/AtomText';

/** Says what the rows below it are, while nothing has been searched for. */
export const SearchHeading = ({ text }: { text: string }) => (
  <AtomText text={text} role="heading" theme="headline_3" customStyles={styles.heading} />
);

const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
});

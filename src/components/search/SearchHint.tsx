import { StyleSheet } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

/** Says what can be searched, where nothing stands until something is typed. */
export const SearchHint = ({ text }: { text: string }) => <AtomText text={text} theme="headline_4" customStyles={styles.hint} />;

const styles = StyleSheet.create({ hint: { paddingHorizontal: 16, paddingTop: 16, color: themeColors.gray4 } });

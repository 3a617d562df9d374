/*
 * A plain box with a title, a name, a line below it and, where there is one, a picture; a missing
 * or empty name is shown as a dash.
 */
import { StyleSheet, View } from 'react-native';
import { SvgUri } from 'react-native-svg';

import { AtomText } from '@/components/AtomText';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { themeColors } from '@/core/theme';

type Props = { title: string; name?: string; footer?: string; picture?: string };

/** The bank or the UPI application that was found for what was typed. */
export const IssuerBox = ({ title, name, footer, picture }: Props) => (
  <View style={styles.box}>
    <View style={styles.texts}>
      <AtomText text={title} fontProperty={LABEL_FONT} />
      <AtomText text={name || '-'} ellipsis theme="headline_3" />
      <AtomText text={footer} ellipsis theme="headline_5" />
    </View>
    {picture ? <SvgUri uri={picture} width={64} height={64} /> : null}
  </View>
);

/**
 * The least height of 80 is the picture's 64 and the padding of 8 above and below, so a picture
 * that arrives later does not push the fields below it down.
 */
const styles = StyleSheet.create({
  box: {
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: 24,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: themeColors.gray7,
  },
  texts: { flex: 1, gap: 2 },
});

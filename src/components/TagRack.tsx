import { StyleSheet, View } from 'react-native';
import MapPin from 'lucide-react-native/icons/map-pin';

import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';

/** Where in the shop a product lies; nothing while nobody has said so. */
export const TagRack = ({ location }: { location?: string | null }) =>
  location ? (
    <View style={styles.tag}>
      <MapPin size={12} color={themeColors.gray4} role="img" aria-label="Rack" />
      <AtomText text={location} ellipsis theme="headline_5" customStyles={styles.text} />
    </View>
  ) : null;

const styles = StyleSheet.create({
  tag: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { flexShrink: 1 },
});

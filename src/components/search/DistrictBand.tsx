import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

type Props = {
  title: string;
  district_name?: string;
  /** The route around, to which the district search returns with `districtObj`. */
  screen: RouteName;
};

/** Above a search for people or firms: the district in which they are sought. */
export const DistrictBand = ({ title, district_name, screen }: Props) => (
  <View style={styles.band}>
    <AtomTextGroupInput
      componentTitle={title}
      inpPlaceholder="Enter district or city"
      inpValue={district_name}
      isKeyboardOpenOnClick
      rightIcon={<RowArrow />}
      marginBottom={0}
      onPress={() => openRoute(UniversalSearchScreens.ScrSearchDistrict, { screen })}
    />
  </View>
);

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingTop: 12, backgroundColor: themeColors.grayBackground },
});

/*
 * Lays out the popular brands from the store as a grid of logos with names below. A press opens
 * the brand's own screen and hands it the whole brand, so that screen can show the logo and name
 * before its own request is answered.
 */
import { Image, StyleSheet, View } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { HomeSection } from '../HomeSection';

/**
 * Twenty fill five rows of four. On a narrow area, with three to a row, they take seven rows and
 * the last holds two.
 */
const SHOWN = 20;

export function HomePopularBrands() {
  // The list is only read here; nothing in this component asks for it.
  const brands = useAppSelector((state) => state.home.popular_companies);
  const { isNarrow } = useDrawArea();
  // Without brands, be it not loaded or empty, the heading goes too, so no bare section is left on
  // the home screen.
  if (!brands?.length) return null;
  return (
    <HomeSection title={ovStrings.dashboard.popular_brands} subtitle={ovStrings.dashboard.popular_brands_subtitle}>
      <View style={styles.grid}>
        {brands.slice(0, SHOWN).map((brand) => (
          <AtomPressable
            key={brand.medicine_company_id}
            onPress={() => openRoute(HomeScreens.ScrHomePopularBrands, { brand })}
            style={[styles.brand, isNarrow && styles.wide]}
          >
            <View style={styles.tile}>
              <Image source={{ uri: brand.medicine_company_image_url }} resizeMode="contain" alt="" style={styles.logo} />
            </View>
            <AtomText
              text={brand.company_name}
              textAlign="center"
              numberOfLines={2}
              maxGrowth={1.2}
              fontProperty={{ fontTheme: 'headline_5' }}
            />
          </AtomPressable>
        ))}
      </View>
    </HomeSection>
  );
}

/**
 * The grid has no gap between columns, only between rows: four times 25% already takes the full
 * width, and a column gap would push the fourth brand to the next line. The space between brands
 * comes from their own padding.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12, paddingHorizontal: 8 },
  brand: { width: '25%', alignItems: 'center', gap: 6, paddingHorizontal: 4 },
  wide: { width: '33.3%' },
  tile: { width: 64, height: 64, padding: 6, borderWidth: 1, borderColor: themeColors.gray2, borderRadius: 12 },
  logo: { width: '100%', height: '100%' },
});

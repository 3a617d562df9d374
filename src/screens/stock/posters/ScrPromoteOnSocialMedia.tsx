/*
 * Lists the poster templates in two columns, keeps one of them chosen and leads on to editing. The
 * choice is held twice: the template in the store is what editing works with, while the local id
 * only marks a card. When the list arrives, its first template goes to the store without a press,
 * and the mark stays on the first card until an id is set. The second tab lists nothing.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, Image, StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Megaphone from 'lucide-react-native/icons/megaphone';

import { getPosterTemplates, type PosterTemplate } from '@/api/promotion';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { HintBand } from '@/components/HintBand';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack, StockScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectPromoTemplate } from '@/store/template';

const { stock: texts } = ovStrings;

/**
 * Reads the product from the store at the press, so the screen need not render again when it
 * changes. Without a product id the search comes first, and `fromScreen` tells it that editing is
 * next.
 */
function goOn() {
  const isProductChosen = Boolean(store.getState().template.selectedMedicine.medicine_id);
  if (isProductChosen) navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrEditSharing, true);
  else {
    navigateToStackThenPage(RootStack.StockStack, UniversalSearchScreens.ScrSearchProduct, true, {
      fromScreen: StockScreens.ScrEditSharing,
    });
  }
}

/** The templates of the posters. The first one is chosen until another is. */
export function ScrPromoteOnSocialMedia({ route }: { route: { params?: { toScreen?: RouteName } } }) {
  const { data, failure, tryAgain } = useLoaded(getPosterTemplates, undefined);
  const [tab, setTab] = useState<1 | 2>(1);
  const [selected, setSelected] = useState<number>();
  // Undefined while loading and after a failure, but an empty list when the answer holds no
  // templates. The list's empty state relies on this: an array shows the empty message, undefined
  // shows the skeleton or, once there is a failure, the retry.
  const templates = data && (data.templates ?? []);

  const select = (template: PosterTemplate) => {
    // Id and store have to change together. The id alone would move the mark while editing went on
    // with the former template.
    setSelected(template.ad_template_id);
    store.dispatch(selectPromoTemplate(template));
  };
  const first = templates?.[0];
  // An effect event reads the current `first` without making it a dependency. The effect below can
  // then depend on the id alone: the same template arriving as a new object isn't dispatched
  // again, so a mere render doesn't undo a later choice. Before the list is there, nothing is
  // dispatched.
  const selectFirst = useEffectEvent(() => {
    if (first) store.dispatch(selectPromoTemplate(first));
  });
  useEffect(() => selectFirst(), [first?.ad_template_id]);

  const shown = tab === 1 ? (templates ?? []) : [];
  return (
    <MoleculeScreen
      title={texts.promote_on_social_media}
      helpSection={false}
      onBackPress={() => openRoute(route.params?.toScreen ?? MoreScreens.ScrMore)}
      bottomButton={{ title: texts.continue_to_edit, onPress: goOn }}
    >
      <MoleculeTabs
        tabs={[
          { id: 1, label: `${texts.new_template} (${templates?.length ?? 0})` },
          { id: 2, label: `${texts.saved} (0)` },
        ]}
        selected={tab}
        onSelect={(id) => setTab(id)}
      />
      <HintBand text={texts.select_template_to_promote} />
      <FlatList
        data={shown}
        numColumns={2}
        keyExtractor={({ ad_template_id }) => String(ad_template_id)}
        renderItem={({ item }) => (
          <Card
            template={item}
            isSelected={item.ad_template_id === (selected ?? first?.ad_template_id)}
            onPress={() => select(item)}
          />
        )}
        ListEmptyComponent={
          tab === 2 ? null : templates ? (
            <MoleculeEmptyList text="A little empty here" icon={Megaphone} />
          ) : failure === undefined ? (
            <AtomSkeletonLoader type="list" />
          ) : (
            <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
          )
        }
        contentContainerStyle={styles.content}
      />
    </MoleculeScreen>
  );
}

type CardProps = { template: PosterTemplate; isSelected: boolean; onPress: () => void };

function Card({ template, isSelected, onPress }: CardProps) {
  // The 48 is the space around two cards in a row: 8 of padding on both sides of the list and 8 of
  // margin on both sides of each card, 16 + 32. An area 360 wide gives cards of 156 with frames
  // 234 high. It has to change along with `content` and `card` in the styles.
  const width = (useDrawArea().width - 48) / 2;
  return (
    <AtomPressable
      role="radio"
      aria-checked={isSelected}
      aria-label={template.template_name}
      onPress={onPress}
      style={[styles.card, { width }]}
    >
      <View style={[styles.frame, { height: 1.5 * width }, isSelected && styles.selected]}>
        <Image
          source={{ uri: template.template_thumbnail_url }}
          resizeMode="cover"
          alt=""
          style={[StyleSheet.absoluteFill, !isSelected && styles.dimmed]}
        />
        {isSelected && (
          <>
            <View style={styles.check}>
              <CircleCheck size={20} color={themeColors.secondary} />
            </View>
            <View style={styles.band}>
              <AtomText text="Selected" fontProperty={{ fontTheme: 'headline_5' }} customStyles={{ color: themeColors.light }} />
            </View>
          </>
        )}
      </View>
      <AtomText text={template.template_name} textAlign="center" theme="headline_4" />
    </AtomPressable>
  );
}

/**
 * The frame has its border in both states, so choosing a card changes the colour and moves
 * nothing. Its hidden overflow cuts the picture and the band to the round corners.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, padding: 8 },
  card: { gap: 8, margin: 8 },
  frame: { overflow: 'hidden', borderWidth: 2, borderColor: themeColors.gray2, borderRadius: 12 },
  selected: { borderColor: themeColors.secondary },
  dimmed: { opacity: 0.7 },
  check: { position: 'absolute', top: 8, left: 8, borderRadius: 10, backgroundColor: themeColors.light },
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    paddingVertical: 4,
    backgroundColor: themeColors.secondary,
  },
});

/*
 * Asks whether the new business is a retailer or a distributor and carries the answer to the
 * registration screen. The choice is local state, and the two cards work as a radio group on it.
 * The button at the bottom reports the choice to marketing and then opens the next screen with the
 * chosen type and the `typed` value this screen was given.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';

import type { NewBusiness } from '@/api/registration';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';

import { DistributorPicture, RetailerPicture } from './businessPictures';
import { stepBack } from './stepBack';

export function ScrBusinessType() {
  // Not used here, only handed on. Dropping it would lose it for the registration screen.
  const { typed } = useParams<'ScrBusinessType'>();
  // One type is chosen from the start, so the next button needs no check for a missing choice.
  const [type, setType] = useState<NewBusiness['business_type']>('Retailer');

  // `void` makes the effect return `undefined`; React would take a returned value for a cleanup
  // function. The empty list reports the landing once per mount.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Onboarding_SelectBusinessType_Landed), []);

  // The tracking is not awaited, so a slow or failing report does not hold up the navigation.
  const goOn = () => {
    void trackMarketingEvent(MarketingEvent.Onboarding_SelectBusinessType_Selected);
    openRoute(LandingScreens.ScrRegister, { typed, business_type: type });
  };

  // A plain function called during rendering, not a component, so it must not use hooks. It reads
  // `type` and `setType` from the screen around it, and pressing one card thereby clears the
  // other.
  const card = (value: typeof type, label: string, picture: ReactNode) => {
    const isChosen = type === value;
    return (
      <AtomPressable
        role="radio"
        aria-checked={isChosen}
        onPress={() => setType(value)}
        style={[styles.card, isChosen && styles.chosenCard]}
      >
        <View style={styles.picture}>{picture}</View>
        <AtomText
          text={label}
          fontProperty={
            isChosen ? { fontTheme: 'headline_3', customStyle: { color: themeColors.primary } } : { fontTheme: 'headline_4' }
          }
          customStyles={styles.label}
        />
        {isChosen && <CircleCheck size={24} color={themeColors.light} fill={themeColors.secondary} style={styles.tick} />}
      </AtomPressable>
    );
  };

  return (
    <MoleculeScreen
      title={ovStrings.business_type}
      helpSection={false}
      onBackPress={stepBack}
      scrolls
      contentStyle={styles.content}
      bottomButton={{ title: ovStrings.btn_next, onPress: goOn }}
    >
      <AtomText text={ovStrings.what_is_buissness_type} textAlign="center" theme="headline_3" />
      <View role="radiogroup" aria-label={ovStrings.business_type} style={styles.cards}>
        {card('Retailer', ovStrings.retailer, <RetailerPicture />)}
        {card('Distributor', ovStrings.distributor, <DistributorPicture />)}
      </View>
    </MoleculeScreen>
  );
}

/**
 * Both card styles share a border width of 2, so a choice changes the colour but moves nothing.
 * The fixed line height does the same for the label, whose font theme changes, and the tick is
 * positioned absolutely so that it takes no room. At its full width of 144 the picture is 112
 * high.
 */
const styles = StyleSheet.create({
  content: { gap: 24, paddingHorizontal: 16, paddingVertical: 24 },
  cards: { flexDirection: 'row', gap: 12 },
  card: {
    flex: 1,
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 8,
    paddingTop: 28,
    paddingBottom: 16,
    borderWidth: 2,
    borderColor: themeColors.gray2,
    borderRadius: 12,
    backgroundColor: themeColors.light,
  },
  chosenCard: { borderColor: themeColors.secondary },
  picture: { width: '100%', maxWidth: 144, aspectRatio: 144 / 112 },
  label: { lineHeight: 24 },
  tick: { position: 'absolute', top: 8, right: 8 },
});

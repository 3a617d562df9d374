/*
 * Lets the user pick a language from a fetched list and stores the choice before moving on. The
 * selection starts from what the store holds, so continuing works even when the fetch brings no
 * languages. Where the user goes next depends on where they came from: back to the account
 * settings, back to the screen below, or on to the walkthrough. Until the fetch answers, a
 * skeleton stands in for the title and the list.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';

import { getMasterLanguages, type Language } from '@/api/registration';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { goBack, openRoute } from '@/navigation/navigation';
import { LandingScreens, MoreScreens } from '@/navigation/routes';
import { store } from '@/store';
import { setApplicationLanguage } from '@/store/application';

/**
 * Serves twice: as the choice when nothing is stored, and as the template that fills the fields a
 * stored choice does not have.
 */
const ENGLISH: Language = {
  language_id: 1,
  langauge_code: 'en',
  language_name_in_english: 'English',
  language_name_in_vernacular: 'English',
  is_indian: true,
};

const INVITATION =
  'भाषा चुने  / ভাষা নির্বাচন কর  / भाषा निवडा  / ಭಾಷೆಯನ್ನು ಆಯ್ಕೆಮಾಡಿ  / மொழியை தேர்ந்தெடுங்கள்  / ભાષા પસંદ કરો  / ಭಾಷೆಯನ್ನು ಆಯ್ಕೆಮಾಡಿ  / ഭാഷ തിരഞ്ഞെടുക്കുക';

/** The language chosen before. Its other names are known once the list is there. */
const storedChoice = (): Language => {
  // A missing or zero id counts as no choice. A stored id 2 with the name Hindi gives a row whose
  // two names both read Hindi. The other fields come from ENGLISH, but goOn stores only the id and
  // the English name, so they do not reach the store.
  const { language, language_id } = store.getState().application.languageDetails;
  if (!language_id) return ENGLISH;
  const name = language ?? ENGLISH.language_name_in_english;
  return { ...ENGLISH, language_id, language_name_in_english: name, language_name_in_vernacular: name };
};

/**
 * All three must hold: an access token, a logged-in device and the id of an open business. Without
 * one of them the user is still on the way in and has to go forward, not back.
 */
const isInBusiness = () => {
  const { passport, device, business } = store.getState();
  return Boolean(passport.access_token && device.logged_in && business.business.business_id);
};

/** The language in which the user wants to be addressed; the texts of the application stay English. */
export function ScrLanguageSelection() {
  const navigation = useNavigation();
  const params = useParams<'ScrLanguageSelection'>();
  const { height } = useDrawArea();
  // The function itself is passed, so the store is read for the first render alone; later changes
  // in the store do not move the user's selection.
  const [selected, setSelected] = useState(storedChoice);
  // Undefined means that no answer has come yet and shows the skeleton. An empty list means that
  // the answer held no languages, and then the current selection is shown as the one row.
  const [languages, setLanguages] = useState<Language[]>();

  const showOwnFailure = useOwnFailure();
  const fetchLanguages = useEffectEvent(() =>
    getMasterLanguages().then(({ data, statusCode, message }) => {
      // Set before the status is looked at, so that a failed answer also ends the skeleton and
      // leaves the user a row and a way on.
      setLanguages(data.languages ?? []);
      if (statusCode !== 200) showOwnFailure(message);
    }),
  );
  // The void keeps the promise from becoming the effect's return value, which React would take for
  // a cleanup function.
  useEffect(() => void fetchLanguages(), []);

  const goOn = () => {
    // The entry of the list wins over the selection, because a selection made from the store may
    // carry nothing but the stored name. Without a match the selection itself is stored.
    const { language_id, language_name_in_english } =
      languages?.find((language) => language.language_id === selected.language_id) ?? selected;
    store.dispatch(setApplicationLanguage({ language: language_name_in_english, language_id }));

    if (params.fromScreen === MoreScreens.ScrAccountSettings) return openRoute(MoreScreens.ScrAccountSettings);
    // With index 0 the lookup reads routes[-1], which is undefined, so a screen with nothing below
    // it leads on to the walkthrough. With the splash at 0 and this screen at index 1, below is
    // the splash and the walkthrough opens as well.
    const { routes = [], index = 0 } = navigation.getState() ?? {};
    const below = routes[index - 1]?.name;
    // The splash would come straight back here for as long as the walkthrough has not been seen.
    if (isInBusiness() && below && below !== LandingScreens.ScrSplash) goBack();
    else openRoute(LandingScreens.ScrOnboarding);
  };

  const rows = languages?.length ? languages : [selected];
  return (
    <MoleculeScreen noHeader bottomButton={{ title: ovStrings.btn_continue, onPress: goOn }}>
      {languages ? (
        <>
          <View style={styles.title}>
            <AtomText role="heading" text="Select Your Language" theme="headline_3" />
          </View>
          <ScrollView contentContainerStyle={styles.content}>
            <AtomText
              text={INVITATION}
              marginBottom={8}
              fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
            />
            {rows.map((language) => (
              <LanguageRow
                key={language.language_id}
                name={language.language_name_in_vernacular}
                isSelected={language.language_id === selected.language_id}
                onPress={() => setSelected(language)}
              />
            ))}
          </ScrollView>
        </>
      ) : (
        <AtomSkeletonLoader type="list" length={Math.ceil(height / 100)} />
      )}
    </MoleculeScreen>
  );
}

type RowProps = { name: string; isSelected: boolean; onPress: () => void };

/**
 * Announced as a radio button, since choosing one row releases the other. The border is equally
 * wide in both states, so a selection changes its colour without shifting the list.
 */
const LanguageRow = ({ name, isSelected, onPress }: RowProps) => (
  <AtomPressable role="radio" aria-checked={isSelected} onPress={onPress} style={[styles.row, isSelected && styles.selectedRow]}>
    <CheckboxInRow isChecked={isSelected} />
    <AtomText text={name} theme={isSelected ? 'link' : undefined} fontProperty={{ customStyle: { color: themeColors.black } }} />
  </AtomPressable>
);

const styles = StyleSheet.create({
  title: {
    height: 56,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray5,
  },
  content: { padding: 16, gap: 8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeColors.gray5,
  },
  selectedRow: { borderColor: themeColors.secondary },
});

/*
 * Shows the sale settings that the back end lists and turns each choice into a save of the entries
 * it changed. A choice makes a new list in which untouched entries are the same objects; comparing
 * the two leaves the changed ones, and `useSaleSettings` sends them in turn. The screen doesn't
 * mark a choice itself: it shows up when the hook has a confirmed list. `drawer` says which drawer
 * is up, `open` which entry it is about.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Stethoscope from 'lucide-react-native/icons/stethoscope';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { type SaleSettingList, type SettingEntry, type SettingOption } from '@/api/settings';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { DrawerOptions } from '@/components/bill/DrawerOptions';
import { DrawerShowBillWarnings } from '@/components/DrawerShowBillWarnings';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeShowHideDrawer } from '@/components/MoleculeShowHideDrawer';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { SettingAction, SettingChoice, SettingRow } from '../SettingRow';
import { useWayBack } from '../useWayBack';
import { changedEntries, chooseLabel, chooseValue, chosenOption, withHeadings } from './saleSettings';
import { useSaleSettings } from './useSaleSettings';

const texts = ovStrings.more.salesSettings;

/**
 * The search is told where it was opened from; the doctor chosen there arrives here as the param
 * `selectedDoctor`.
 */
const openDoctorSearch = () =>
  navigateToStackThenPage(RootStack.SalesStack, SalesScreens.ScrSearchDoctor, false, {
    fromScreen: MoreScreens.ScrSaleSettings,
  });

/** How the business bills. The back end says what there is to choose; each choice is saved at once. */
export function ScrSaleSettings() {
  const { business_type_id, business_user_role_id } = useAppSelector((state) => state.business.business);
  const { settings, failure, isSaving, save: send, tryAgain } = useSaleSettings();
  // Kept apart from `open`: closing clears this one alone, so the heading and options don't vanish
  // from the drawer at the moment it closes.
  const [drawer, setDrawer] = useState<'options' | 'warning' | 'doctor' | null>(null);
  // `option` is filled in just for a choice that has a warning and waits for the user to go on.
  const [open, setOpen] = useState<{ entry: SettingEntry; option?: SettingOption }>();
  const goBack = useWayBack();
  const stepBack = useBackStep(() => goBack());

  useEffect(() => void trackMarketingEvent(MarketingEvent.Settings_SaleSettings_Landed), []);

  // Closes whichever drawer the choice came from, so callers needn't do it.
  const save = (changes: Partial<SaleSettingList>) => {
    setDrawer(null);
    send(changes);
  };
  const entries = settings?.sale_setting ?? [];
  // Entries are compared by identity, so `chosen` has to be made from this same `entries`. If two
  // of five share the title that was chosen in the drawer, those two are sent. Choosing the
  // present option again counts as a change too, since marking copies the entry.
  const choose = (chosen: SettingEntry[]) => save({ sale_setting: changedEntries(entries, chosen) });
  useReturnedParams(useParams<'ScrSaleSettings'>(), ({ selectedDoctor }) => {
    if (selectedDoctor) save({ doctor: { ...selectedDoctor } });
  });

  // An empty object means that there is no doctor. Removing one therefore saves `{}`, which
  // replaces the old doctor, where undefined would leave him in place.
  const doctor = settings?.doctor ?? {};
  const hasDoctor = Object.keys(doctor).length > 0;
  const chooseOption = (option: SettingOption) => {
    if (!open) return;
    // Nothing is saved yet: the option is kept and the warning takes the place of the options.
    // Continuing there makes the choice, closing drops it.
    if (option.warning) {
      setOpen({ ...open, option });
      setDrawer('warning');
    } else choose(chooseLabel(entries, open.entry, option));
  };
  // With a doctor set, the drawer offers to change or remove; without one there is nothing to
  // remove, and the search opens at once.
  const changeDoctor = () => {
    if (Number(business_user_role_id) !== UserRole.owner) showFailure('Only Owner can Edit/Change');
    else if (hasDoctor) setDrawer('doctor');
    else openDoctorSearch();
  };

  // The name and the number stand on two lines. `trim` takes away the line break that is left over
  // when either is missing: "Name\n" becomes "Name".
  const doctorBlock = (
    <SettingRow
      title={texts.default_doctor}
      description={
        hasDoctor
          ? `${doctor.doctor_name ?? ''}\n${doctor.doctor_reg_no ? `Reg No. ${doctor.doctor_reg_no}` : ''}`.trim()
          : 'The Selected Doctor will appear on the Add Sale Page by default. Helpful for Doctor Associated Pharmacies'
      }
    >
      <SettingAction title={texts.default_doctor} value={hasDoctor ? ovStrings.edit : ovStrings.add} onPress={changeDoctor} />
    </SettingRow>
  );
  // `isSaving` is the hook's `isSlow`, so a quick save doesn't cover the list; the first load
  // does.
  const isCovered = isSaving || !settings;

  // The hook reports a failure just while it has no settings, so a failed re-reading doesn't
  // replace a list that is already there. Rows are keyed by position, as titles can repeat.
  return (
    <MoleculeScreen title={texts.sale_settings} onBackPress={stepBack}>
      <HintBand text={texts.note} />
      {failure ? (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      ) : (
        <View style={styles.list}>
          {/* Under the placeholders the list stays, so that it comes back at the same place. */}
          <ScrollView aria-hidden={isCovered} style={isCovered && styles.covered}>
            {withHeadings(entries, business_type_id).map(({ entry, heading }, index) => (
              <View key={index}>
                {heading ? <AtomText role="heading" text={heading} theme="headline_3" customStyles={styles.heading} /> : null}
                <Setting
                  entry={entry}
                  onChoose={(option) => choose(chooseValue(entries, entry, option))}
                  onOpen={() => {
                    // A fresh object, so that an option left over from an earlier warning is gone.
                    setOpen({ entry });
                    setDrawer('options');
                  }}
                />
                {entry.is_doctor_option && doctorBlock}
              </View>
            ))}
          </ScrollView>
          {isCovered && (
            <View style={styles.cover}>
              <AtomSkeletonLoader type="list" length={8} />
            </View>
          )}
        </View>
      )}
      <MoleculeShowHideDrawer
        heading={open?.entry.header}
        options={open?.entry.options ?? []}
        visible={drawer === 'options'}
        onClose={() => setDrawer(null)}
        onPress={chooseOption}
      />
      <DrawerShowBillWarnings
        modalTitle="Warning"
        isModalVisible={drawer === 'warning'}
        warnings={[open?.option?.warning ?? '']}
        onCloseModal={() => setDrawer(null)}
        onCheck={() => setDrawer(null)}
        onContinue={() => {
          // The entry may date from before a re-reading. `chooseLabel` goes by the title, so it
          // still finds its match in the present list; `chooseValue` goes by identity and needs an
          // entry of that list.
          if (open?.option) choose(chooseLabel(entries, open.entry, open.option));
        }}
      />
      <DrawerOptions
        modalTitle="Select an Action"
        isModalVisible={drawer === 'doctor'}
        onCloseModal={() => setDrawer(null)}
        options={[
          {
            title: 'Change Doctor',
            icon: Stethoscope,
            onPress: () => {
              // Nothing is saved on this way, so the drawer has to be closed here; removing a
              // doctor leaves that to `save`.
              setDrawer(null);
              openDoctorSearch();
            },
          },
          { title: 'Remove Doctor', icon: Trash2, onPress: () => save({ doctor: {} }) },
        ]}
      />
    </MoleculeScreen>
  );
}

/**
 * A dropdown reports the option itself through `onChoose`; a drawer just asks to be opened, and
 * its choice is made in the screen.
 */
type SettingProps = { entry: SettingEntry; onChoose: (option: SettingOption) => void; onOpen: () => void };

function Setting({ entry, onChoose, onOpen }: SettingProps) {
  const { type, header, desc, options = [] } = entry;
  // An entry of another type gets no row, though its heading and the doctor block beside it are
  // still shown.
  if (type !== 'dropdown' && type !== 'drawer') return null;
  const label = chosenOption(entry)?.label;
  return (
    <SettingRow title={header} description={desc}>
      {type === 'dropdown' ? (
        <SettingChoice title={header} options={options} label={label} onSelect={onChoose} />
      ) : (
        <SettingAction title={header} value={label} onPress={onOpen} />
      )}
    </SettingRow>
  );
}

/**
 * A covered list is transparent but keeps its layout, and with it the scroll position; the cover
 * lies over it with a background of its own.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  covered: { opacity: 0 },
  cover: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: themeColors.light },
  heading: { paddingHorizontal: 16, paddingTop: 20, paddingBottom: 4 },
});

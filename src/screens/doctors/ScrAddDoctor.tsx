/*
 * Collects the details of a new doctor, saves him and brings the user on to the screen that needs
 * him. The form starts from the params of its opening, while the district and the specialization
 * come back later as new params from their own searches. Address, mobile number and commission are
 * edited in drawers that write into the same form. After a save, either the doctor himself is
 * handed over or the user returns to a search with the doctor's name and district.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import MapPin from 'lucide-react-native/icons/map-pin';
import Percent from 'lucide-react-native/icons/percent';
import Phone from 'lucide-react-native/icons/phone';
import Stethoscope from 'lucide-react-native/icons/stethoscope';

import { timeOuts } from '@/api/apiEndpoints';
import { addDoctor, searchDoctors, type Specialization } from '@/api/doctors';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { personDeed, readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { ParamsByRoute, RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';

import { DrawerAddDoctorAddress, DrawerAddDoctorMobileNumber, DrawerAddSalesCommission, type Commission } from './doctorDrawers';
import { handOverDoctor, returnToSearch, type District } from './doctorRoutes';

type Params = ParamsByRoute['ScrAddDoctor'];

/** Adds a doctor, and hands him to whoever was looking for him. */
export function ScrAddDoctor() {
  // Params with a district or a specialization are the answer of a search and not a new opening.
  // They must not restart the form, or what was typed before the search would be lost.
  const opening = useHeldParams<'ScrAddDoctor'>((params) => !params.districtObj && !params.specializationObj);
  // With another key React mounts a new form, so nothing typed for one doctor is carried over to
  // the next opening.
  return <DoctorForm key={useOpening(opening)} {...opening} />;
}

/**
 * The commission stays one nested object, since its drawer reads and saves it as a whole. The
 * specialization is undefined until one is picked.
 */
type Form = District & {
  doctor_name: string;
  doctor_reg_no: string;
  hospital_name: string;
  doctor_address: string;
  mobile_no: string;
  specialization?: Specialization;
  commission: Commission;
};

/**
 * Coming from the doctor search, the form takes over the district, name and mobile number given
 * there. From elsewhere it starts with the district of the business itself and leaves name and
 * number empty.
 */
function newDoctor({ fromScreen, initiallyFilledInfo }: Params): Form {
  const isFromSearch = fromScreen === SalesScreens.ScrSearchDoctor;
  // There is no fallback between the two sources: a search that hands over nothing leaves the
  // district empty, and the user has to pick one.
  const place: District | undefined = isFromSearch ? initiallyFilledInfo : store.getState().businessProfile.business_profile;
  return {
    district_id: place?.district_id,
    district_name: place?.district_name,
    doctor_name: (isFromSearch && initiallyFilledInfo?.doctor_name) || '',
    doctor_reg_no: '',
    hospital_name: '',
    doctor_address: '',
    mobile_no: (isFromSearch && initiallyFilledInfo?.mobile_no) || '',
    commission: { is_commission_on_profit: false, commission: '' },
  };
}

/**
 * A single value names the open drawer, so two can't be open at once.
 */
type Drawer = 'address' | 'mobile' | 'commission';

const iconOf = (Icon: typeof MapPin): ReactNode => <Icon size={24} color={themeColors.dark} />;
/**
 * `screen` names the place to which the search brings its result.
 */
const search = (route: RouteName) => openRoute(route, { screen: SalesScreens.ScrAddDoctor });

function DoctorForm(opening: Params) {
  // The stack of the search to return to. Without one given it is that of the sales, where the
  // ordinary step back is enough.
  const { toScreen, searchTab = RootStack.SalesStack } = opening;
  const { form, change, field } = useForm(newDoctor(opening));
  const [drawer, setDrawer] = useState<Drawer | null>(null);
  // The props that tie a drawer to the state above; closing any of them sets it to null.
  const frame = (name: Drawer) => ({ isModalVisible: drawer === name, onCloseModal: () => setDrawer(null) });
  const stay = useStay();

  // `void` makes the effect return undefined, because React would take a returned value for a
  // cleanup function. It runs once for each mounted form, thus again after a change of key.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_AddDoctor_Landed), []);
  // Each part is changed only if it came back, so that picking a specialization leaves the
  // district alone and the other way round.
  useReturnedParams(useParams<'ScrAddDoctor'>(), ({ districtObj, specializationObj }) => {
    if (districtObj) change({ district_id: districtObj.district_id, district_name: districtObj.district_name });
    if (specializationObj) change({ specialization: specializationObj });
  });

  // Three ways to reach the same doctor: `add` creates him, `read` looks him up again, and
  // `change` sends the typed details for the one already added.
  const addOnce = useDeed({
    kind: 'doctor',
    ...personDeed('Dr.', (typed: Parameters<typeof addDoctor>[0]) => ({ name: typed.doctor_name, mobile: typed.mobile_no })),
    add: addDoctor,
    // A search by name can bring several doctors, so the id is handed along to tell which one is
    // meant.
    read: ({ doctor }) => readAmong(searchDoctors({ search_text: doctor?.doctor_name ?? '' }), { doctor_id: doctor?.doctor_id }),
    // The id stands after the spread, so it holds whatever `typed` contains.
    change: ({ doctor }, typed) => addDoctor({ ...typed, doctor_id: doctor?.doctor_id }),
  });

  // The checks run from the district to the name and stop at the first problem, so one message is
  // shown at a time. A refused or failed save leaves the form as it was, ready for another try.
  const [isSaving, save] = useBusy(async () => {
    // The request wants the id of the specialization and the commission's fields side by side, so
    // these are taken out of the form here. The district's name is not sent, but the search gets
    // it later.
    const { district_id, district_name, doctor_name, specialization, commission, ...details } = form;
    if (!district_id) return showFailure('Please fill District');
    // A name of spaces only counts as empty.
    if (!doctor_name.trim()) return showFailure('Please fill Doctor Name');
    const { statusCode, data, message } = await addOnce({
      district_id,
      doctor_name,
      doctor_reg_no: details.doctor_reg_no,
      doctor_address: details.doctor_address,
      specialization_id: specialization?.specialization_id,
      mobile_no: details.mobile_no,
      ...commission,
      hospital_name: details.hospital_name,
    });
    if (statusCode !== 200) return showFailure(message);
    void trackMarketingEvent(MarketingEvent.Sale_AddDoctor_Added);
    // Waits while the success message is shown. If the user has left meanwhile, no further screen
    // is opened, though the doctor has been added.
    if (!(await stay(timeOuts.successNavigationTimeout, 'Doctor Added Successfully'))) return;
    // These two screens take one doctor, so he goes straight to them.
    const isForOne = toScreen === MoreScreens.ScrSaleSettings || toScreen === SalesScreens.ScrAddSales;
    // If the reply holds no doctor, even these two go by way of the search, which gets the typed
    // name and the district instead.
    if (isForOne && data.doctor) handOverDoctor(toScreen, data.doctor);
    else returnToSearch(searchTab, { fromScreen: toScreen, addDoctorInfo: { district_id, doctor_name, district_name } });
  });

  // Below the form may lie something else than the search that opened it.
  const goBack = useBackStep(() => {
    // `false` leaves the ordinary step back to happen; `true` says that the step was made here.
    if (searchTab === RootStack.SalesStack) return false;
    returnToSearch(searchTab, {});
    return true;
  });

  // An empty commission stays an empty value and doesn't turn into a bare "% on Sales Amt". With 5
  // and the profit chosen the row reads "5% on Profit Amt".
  const { commission, is_commission_on_profit } = form.commission;
  // The drawers stand beside the screen and not in its scrolled content. They are rendered all the
  // time, and `frame` decides which one is visible.
  return (
    <>
      <MoleculeScreen
        title={ovStrings.bills.add_doctor}
        helpSection={false}
        onBackPress={goBack}
        scrolls
        bottomButton={{ title: ovStrings.btn_save, isLoading: isSaving, onPress: save }}
      >
        <HintBand text={ovStrings.stock.fill_details_note} />
        <View style={styles.fields}>
          <AtomTextGroupInput
            componentTitle="District or City"
            inpPlaceholder="Enter district or city"
            isRequired
            inpValue={form.district_name}
            isKeyboardOpenOnClick
            rightIcon={<RowArrow />}
            onPress={() => search(UniversalSearchScreens.ScrSearchDistrict)}
          />
          <AtomTextGroupInput
            componentTitle="Doctor Name"
            inpPlaceholder="Enter name"
            inpKeyboardType="default"
            inputPrefix="Dr."
            isTitleCaseInput
            isRequired
            {...field('doctor_name')}
          />
          <AtomTextGroupInput
            componentTitle="Registration No"
            inpPlaceholder="Enter number"
            inpKeyboardType="default"
            isCapitalizedInput
            isOptional
            {...field('doctor_reg_no')}
          />
          <AtomTextGroupInput
            componentTitle="Hospital/Clinic Name"
            inpPlaceholder="Enter Hospital/Clinic Name"
            inpKeyboardType="default"
            isTitleCaseInput
            isOptional
            {...field('hospital_name')}
          />
        </View>
        <HintBand text={ovStrings.parties.addition_info} />
        <TransactionAdditionalInfo
          leftIcon={iconOf(Stethoscope)}
          infoTitle="Select Specialization"
          addedInformation={[{ label: 'Specialization', value: form.specialization?.specialization_name }]}
          onPressTitleRow={() => search(UniversalSearchScreens.ScrSearchSpecialization)}
        />
        <TransactionAdditionalInfo
          leftIcon={iconOf(MapPin)}
          infoTitle="Add Doctor’s Address"
          addedInformation={[{ label: 'Address', value: form.doctor_address }]}
          onPressTitleRow={() => setDrawer('address')}
        />
        <TransactionAdditionalInfo
          leftIcon={iconOf(Phone)}
          infoTitle="Add Mobile Number"
          addedInformation={[{ label: 'Mobile Number', value: form.mobile_no }]}
          onPressTitleRow={() => setDrawer('mobile')}
        />
        <TransactionAdditionalInfo
          leftIcon={iconOf(Percent)}
          infoTitle="Add Sales Commission"
          addedInformation={[
            {
              label: 'Commission',
              value: commission && `${commission}% on ${is_commission_on_profit ? 'Profit Amt' : 'Sales Amt'}`,
            },
          ]}
          onPressTitleRow={() => setDrawer('commission')}
        />
        <View style={styles.end} />
      </MoleculeScreen>
      <DrawerAddDoctorAddress
        {...frame('address')}
        data={form.doctor_address}
        onSave={(doctor_address) => change({ doctor_address })}
      />
      <DrawerAddDoctorMobileNumber {...frame('mobile')} data={form.mobile_no} onSave={(mobile_no) => change({ mobile_no })} />
      <DrawerAddSalesCommission
        {...frame('commission')}
        data={form.commission}
        onSave={(shared) => change({ commission: shared })}
      />
    </>
  );
}

/**
 * `end` keeps a space between the last row and the end of the scrolled content.
 */
const styles = StyleSheet.create({
  fields: { paddingHorizontal: 16, paddingTop: 16 },
  end: { height: 16 },
});

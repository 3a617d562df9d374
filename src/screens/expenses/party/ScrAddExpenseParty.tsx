import { useEffect, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';

import { timeOuts } from '@/api/apiEndpoints';
import { syncExpenseParty } from '@/api/expenses';
import type { District } from '@/api/geography';
import { AddEmailId } from '@/components/AddEmailId';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { ChoiceRow } from '@/components/ChoiceRow';
import { DrawerAddAddress } from '@/components/DrawerAddAddress';
import { DrawerSelectWithGST } from '@/components/DrawerSelectWithGST';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { CompositionNote } from '@/components/party/CompositionNote';
import { GstinField } from '@/components/party/GstinField';
import { useGstinLookUp } from '@/components/party/useGstinLookUp';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { useSnackbar } from '@/components/useSnackbar';
import { useAddOnce } from '@/core/hooks/useAddOnce';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useLatest } from '@/core/hooks/useLatest';
import { useOpening } from '@/core/hooks/useOpening';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { forgetScreens, goBack, openRoute, rootNavigate } from '@/navigation/navigation';
import { MoreScreens, RootStack, UniversalSearchScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import { selectExpenseParty, type ExpensePartyModel } from '@/store/expenses';

import {
  ADD_EXPENSE_PARTY_MODES, enterGstin, findProblem, fromAddress, toAddress, toForm, toRequest, withRegistered,
} from './partyForm';

type Params = { view?: number; initiallyFilledInfo?: ExpensePartyModel; districtObj?: District };

/** Adds somebody who is paid by an expense, or edits the one whose expenses are open. */
export function ScrAddExpenseParty() {
  // The district search brings back nothing but a district.
  const opening = useHeldParams<Params>(({ districtObj }) => !districtObj);
  return <Form key={useOpening(opening)} {...opening} />;
}

type Drawer = 'gst' | 'address' | 'email';

function Form({ view, initiallyFilledInfo }: Params) {
  const { expense, parties } = ovStrings;
  const isNew = view !== ADD_EXPENSE_PARTY_MODES.edit;
  const business: Partial<District> = useAppSelector((state) => state.businessProfile.business_profile);
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  const [given] = useState(() => toForm(initiallyFilledInfo, business));
  const { form, change, field } = useForm(given);
  const latestForm = useLatest(form);
  const [drawer, setDrawer] = useState<Drawer | null>(null);
  const frame = (name: Drawer) => ({ isModalVisible: drawer === name, onCloseModal: () => setDrawer(null) });
  const [isSending, setIsSending] = useState(false);
  const { snackbar, showSuccess, showFailure } = useSnackbar();
  const stay = useStay();

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_AddDistributor_Landed), []);
  useReturnedParams(useRoute().params as Params | undefined, ({ districtObj }) => {
    if (districtObj) {
      const { district_id, district_name, state_name } = districtObj;
      change({ district_id, district_name, state_name });
    }
  });

  const lookUp = useGstinLookUp((_, { statusCode, data, message }) => {
    if (statusCode === 200 && data.distributor) return change(withRegistered(latestForm.current, data.distributor));
    change({ is_verified: false, isComposition: false });
    showFailure(message);
  });

  const addOnce = useAddOnce(syncExpenseParty, ({ party, is_auto_assigned }) =>
    // The record of one who was there before knows more than this form.
    is_auto_assigned ? {} : { party_id: party?.party_id },
  );

  const [isSaving, save] = useBusy(async () => {
    const problem = findProblem(form);
    if (problem) return showFailure(problem);
    setIsSending(true);
    const sent = toRequest(form);
    const { statusCode, data, message } = await (isNew ? addOnce : syncExpenseParty)(sent);
    setIsSending(false);
    if (statusCode !== 200) return showFailure(message);
    const party = { ...sent, ...data.party };
    if (!isNew) store.dispatch(selectExpenseParty(party));
    const added = data.is_auto_assigned ? data.message : 'Party Created Successfully';
    showSuccess(isNew ? (added ?? '') : 'Party Updated Successfully');
    if (await stay(timeOuts.successNavigationTimeout)) {
      if (!isNew) goBack();
      else openRoute(MoreScreens.ScrAddExpense, { selectedParty: party, fromScreen: MoreScreens.ScrAddExpenseParty });
    }
    // No way back may lead to a form that is saved, nor a new party's to the search for it.
    const { ScrAddExpenseParty: ownRoute, ScrSelectExpenseParty } = MoreScreens;
    forgetScreens(RootStack.MoreStack, isNew ? [ownRoute, ScrSelectExpenseParty] : [ownRoute]);
  });

  const { isRegistered } = form;
  const isVerified = Boolean(form.is_verified) && isRegistered;
  return (
    <>
      <MoleculeScreen
        title={isNew ? expense.add_new_party : expense.edit_party}
        snackbar={snackbar}
        isLoading={isSending}
        scrolls
        bottomButton={{ title: isNew ? ovStrings.btn_save : ovStrings.btn_update, isLoading: isSaving || lookUp.isAsking, onPress: save }}
      >
        <ChoiceRow
          title={expense.party_is}
          value={isRegistered ? parties.gst_registered : parties.non_gst_registered}
          onPress={isVerified ? undefined : () => setDrawer('gst')}
        />
        <HintBand text={ovStrings.bills.fill_the_details} />
        <View style={[styles.fields, styles.firstFields]}>
          {isRegistered && (
            <GstinField
              title={expense.party_gstin}
              value={form.party_gstin}
              isVerified={isVerified}
              isLookedUp={lookUp.isSlow}
              isAutoFocus={isNew}
              isDisabled={!isNew && isVerified}
              onChangeText={(gstin) => {
                lookUp.type(gstin);
                change(enterGstin(form, gstin));
              }}
            />
          )}
        </View>
        {form.isComposition ? <CompositionNote /> : null}
        <View style={styles.fields}>
          <AtomTextGroupInput
            componentTitle={expense.district_of_party}
            inpPlaceholder="Enter District"
            isRequired
            isKeyboardOpenOnClick
            isDisabled={isVerified}
            inpValue={form.district_name}
            rightIcon={<RowArrow />}
            onPress={() => rootNavigate(UniversalSearchScreens.ScrSearchDistrict, { screen: MoreScreens.ScrAddExpenseParty })}
          />
          <AtomTextGroupInput
            componentTitle={expense.party_name}
            inpPlaceholder="Name of Party"
            inpKeyboardType="default"
            isRequired
            isDisabled={isVerified}
            {...field('party_name')}
          />
          <AtomTextGroupInput
            componentTitle={parties.mobile_number}
            inpPlaceholder="Enter mobile number"
            maxCharacterCount={10}
            {...field('party_contact')}
          />
        </View>
        <HintBand text={parties.addition_info} />
        <View style={styles.details}>
          <TransactionAdditionalInfo
            leftIcon={<MapPin size={24} />}
            infoTitle={parties.business_address}
            isDisabled={isVerified}
            addedInformation={[
              { label: 'Address', value: form.party_address },
              { label: 'District', value: form.district_name },
              { label: 'State', value: form.state_name },
              { label: 'Pincode', value: form.pincode },
            ]}
            onPressTitleRow={() => {
              if (!isVerified) setDrawer('address');
            }}
          />
          <TransactionAdditionalInfo
            leftIcon={<Mail size={24} />}
            infoTitle={parties.email_id}
            addedInformation={[{ label: parties.email_id, value: form.party_email }]}
            onPressTitleRow={() => setDrawer('email')}
          />
        </View>
      </MoleculeScreen>
      <DrawerSelectWithGST
        {...frame('gst')}
        isGst={isRegistered}
        onChangeGstType={(isRegisteredNow) => {
          lookUp.type('');
          change({ isRegistered: isRegisteredNow });
        }}
      />
      <DrawerAddAddress
        {...frame('address')}
        data={toAddress(form)}
        onSave={(address) => change(fromAddress(form, address, isOfRetailer))}
      />
      <AddEmailId
        {...frame('email')}
        data={{ email: form.party_email }}
        onSaveCustomer={({ email }) => change({ party_email: email ?? undefined })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  fields: { paddingHorizontal: 16 },
  firstFields: { paddingTop: 16 },
  details: { paddingBottom: 16 },
});

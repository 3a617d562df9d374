import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Wallet from 'lucide-react-native/icons/wallet';

import { timeOuts } from '@/api/apiEndpoints';
import { syncDistributor } from '@/api/distributors';
import type { District } from '@/api/geography';
import { AddEmailId } from '@/components/AddEmailId';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { ChoiceRow } from '@/components/ChoiceRow';
import { DrawerAddAddress } from '@/components/DrawerAddAddress';
import { DrawerAddOpeningBalance } from '@/components/DrawerAddOpeningBalance';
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
import { useLatest } from '@/core/hooks/useLatest';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, INR, readAmount } from '@/core/values';
import { forgetScreens, goBack, openRoute } from '@/navigation/navigation';
import { PurchaseScreens, RootStack, UniversalSearchScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import {
  chooseGstType, enterGstin, findProblem, fromAddress, fromBalance, inDistrict, isLocked, losesBalance, toAddress,
  toRequest, withRegistered, type DistributorForm as Form,
} from '../distributorForm';

type Props = {
  given: Form;
  /** What the district search came back with. */
  returned?: { districtObj?: District };
  /** Where a new distributor is waited for. */
  toScreen: string;
};

type Drawer = 'gst' | 'address' | 'email' | 'balance';

const MOBILE_LENGTH = 10;
// The message bar has two lines.
const BALANCE_NOT_SAVED = 'One of your Distributors already: please add his Opening Balance in his profile';

export function DistributorForm({ given, returned, toScreen }: Props) {
  const { parties } = ovStrings;
  const isNew = given.distributor_id === undefined;
  const { form, change, field } = useForm(given);
  const latestForm = useLatest(form);
  const business: Partial<District> = useAppSelector((state) => state.businessProfile.business_profile);
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  const [drawer, setDrawer] = useState<Drawer | null>(null);
  const frame = (name: Drawer) => ({ isModalVisible: drawer === name, onCloseModal: () => setDrawer(null) });
  const [isMobileShort, setIsMobileShort] = useState(false);
  /** Typed here, so that it stays open to correction also where the firm is verified. */
  const [ownAddress, setOwnAddress] = useState<string | null>();
  const [isSending, setIsSending] = useState(false);
  const { snackbar, showSuccess, showFailure } = useSnackbar();
  const stay = useStay();

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_AddDistributor_Landed), []);
  useReturnedParams(returned, ({ districtObj }) => {
    if (districtObj) change(inDistrict(districtObj));
  });

  const lookUp = useGstinLookUp((gstin, { statusCode, data, message }) => {
    if (statusCode === 200 && data.distributor) {
      return change(withRegistered({ ...latestForm.current, distributor_gstin: gstin }, data.distributor));
    }
    change({ distributor_gstin: '', is_verified: false, is_composition_dealer: false });
    showFailure(message);
  });

  const addOnce = useAddOnce(syncDistributor, ({ distributor, is_auto_assigned }) =>
    // The record of one who was there before knows more than this form.
    is_auto_assigned ? {} : { distributor_id: distributor?.distributor_id },
  );

  const [isSaving, save] = useBusy(async () => {
    const problem = findProblem(form);
    if (problem) return showFailure(problem);
    setIsSending(true);
    const { statusCode, data, message } = await (isNew ? addOnce : syncDistributor)(toRequest(form));
    setIsSending(false);
    if (statusCode === 201 && !isNew) return showSuccess(message);
    if (statusCode !== 200) return showFailure(message);
    if (data.is_auto_assigned && losesBalance(form, data.distributor)) {
      change(fromBalance(undefined));
      return showFailure(BALANCE_NOT_SAVED);
    }
    if (isNew) void trackMarketingEvent(MarketingEvent.Purchase_AddDistributor_Added);
    const added = data.is_auto_assigned ? data.message : 'Distributor Created Successfully';
    showSuccess(isNew ? (added ?? '') : 'Distributor Updated Successfully');
    if (await stay(timeOuts.successNavigationTimeout)) {
      if (!isNew) goBack();
      else if (toScreen !== PurchaseScreens.ScrAddPurchase) openRoute(toScreen);
      else openRoute(toScreen, { selectedDistributor: { ...toRequest(form), ...data.distributor } });
    }
    // No way back may lead to a form that is saved, nor a new distributor's to the search for him.
    const done = [PurchaseScreens.ScrAddDistributor, ...(isNew ? [UniversalSearchScreens.ScrSearchDistributor] : [])];
    forgetScreens(RootStack.PurchaseStack, done);
  });

  const { isRegistered, is_verified } = form;
  const isEmptyLocked = isLocked(form);
  const isOwnAddress = Boolean(ownAddress) && form.distributor_address === ownAddress;
  const isAddressLocked = isEmptyLocked || (isLocked(form, 'distributor_address') && !isOwnAddress);
  const mobileLength = (text?: string) => String(text ?? '').length;
  return (
    <>
      <MoleculeScreen
        title={isNew ? parties.add_distributor : parties.edit_distributor}
        snackbar={snackbar}
        isLoading={isSending}
        scrolls
        bottomButton={
          form.district_id
            ? { title: isNew ? ovStrings.btn_save : ovStrings.btn_update, isLoading: isSaving || lookUp.isAsking, onPress: save }
            : undefined
        }
      >
        <ChoiceRow
          title={parties.distributor_is}
          value={isRegistered ? parties.gst_registered : parties.non_gst_registered}
          onPress={is_verified ? undefined : () => setDrawer('gst')}
        />
        <HintBand text={ovStrings.stock.fill_details_note} />
        <View style={[styles.fields, styles.firstFields]}>
          {isRegistered && (
            <GstinField
              title={parties.distributor_gstin}
              value={form.distributor_gstin}
              isVerified={is_verified}
              isLookedUp={lookUp.isSlow}
              isAutoFocus={isNew}
              isDisabled={!isNew && Boolean(given.is_verified)}
              onChangeText={(gstin) => {
                lookUp.type(gstin);
                change(enterGstin(form, gstin));
              }}
            />
          )}
        </View>
        {form.is_composition_dealer ? <CompositionNote /> : null}
        <View style={styles.fields}>
          <AtomTextGroupInput
            componentTitle={parties.district_of_distributor}
            inpPlaceholder="Select District"
            isRequired
            isKeyboardOpenOnClick
            isDisabled={isLocked(form, 'district_id')}
            inpValue={form.district_name}
            rightIcon={<RowArrow />}
            onPress={() =>
              openRoute(UniversalSearchScreens.ScrSearchDistrict, { screen: PurchaseScreens.ScrAddDistributor })
            }
          />
          <AtomTextGroupInput
            componentTitle={parties.distributor_name}
            inpPlaceholder="Name of Distributor"
            inpKeyboardType="default"
            isRequired
            isDisabled={isLocked(form, 'distributor_name')}
            {...field('distributor_name')}
          />
          <AtomTextGroupInput
            componentTitle={parties.mobile_number}
            inpPlaceholder="Number of Distributor"
            maxCharacterCount={MOBILE_LENGTH}
            isRequired={!isRegistered}
            isDisabled={isEmptyLocked}
            inputBackgroundColor={isMobileShort && !isEmptyLocked ? themeColors.redBgSecondary : undefined}
            {...field('distributor_mobile_number')}
            onBlur={() => setIsMobileShort(mobileLength(form.distributor_mobile_number) !== MOBILE_LENGTH)}
            onTypeComplete={(text) => {
              if (mobileLength(text) === MOBILE_LENGTH) setIsMobileShort(false);
            }}
          />
          <AtomTextGroupInput
            componentTitle={parties.drug_license}
            inpPlaceholder="License No"
            inpKeyboardType="default"
            isCapitalizedInput
            isDisabled={isEmptyLocked}
            {...field('distributor_drug_license_no')}
          />
        </View>
        <HintBand text={parties.addition_info} />
        <View style={styles.details}>
          <TransactionAdditionalInfo
            leftIcon={<MapPin size={24} color={themeColors.dark} />}
            infoTitle={parties.business_address}
            isDisabled={isAddressLocked}
            addedInformation={[
              { label: 'Address', value: form.distributor_address },
              { label: 'District', value: form.district_name },
              { label: 'State', value: form.state_name },
              { label: 'Pincode', value: form.pincode },
            ]}
            onPressTitleRow={() => {
              if (!isAddressLocked) setDrawer('address');
            }}
          />
          <TransactionAdditionalInfo
            leftIcon={<Mail size={24} color={themeColors.dark} />}
            infoTitle={parties.email_id}
            isDisabled={isEmptyLocked}
            addedInformation={[{ label: parties.email_id, value: form.distributor_email_address }]}
            onPressTitleRow={() => {
              if (!isEmptyLocked) setDrawer('email');
            }}
          />
          <TransactionAdditionalInfo
            leftIcon={<Wallet size={24} color={themeColors.dark} />}
            infoTitle={parties.opening_balance}
            isDisabled={isEmptyLocked}
            addedInformation={[
              {
                label: parties.opening_balance,
                value: readAmount(form.distributor_opening_balance) ? INR(form.distributor_opening_balance) : undefined,
              },
              { label: parties.date, value: getDateFromYYYYMMDD(form.distributor_opening_balance_date) },
            ]}
            onPressTitleRow={() => {
              if (!isEmptyLocked) setDrawer('balance');
            }}
          />
        </View>
      </MoleculeScreen>
      <DrawerSelectWithGST
        {...frame('gst')}
        isGst={isRegistered}
        onChangeGstType={(withGst) => {
          lookUp.type('');
          change(chooseGstType(form, withGst, business));
        }}
      />
      <DrawerAddAddress
        {...frame('address')}
        data={toAddress(form)}
        onSave={(address) => {
          const typed = fromAddress(address, isOfRetailer);
          setOwnAddress(typed.distributor_address);
          change(typed);
        }}
      />
      <AddEmailId
        {...frame('email')}
        data={{ email: form.distributor_email_address }}
        onSaveCustomer={({ email }) => change({ distributor_email_address: email ?? undefined })}
      />
      <DrawerAddOpeningBalance
        {...frame('balance')}
        isDistributor
        data={{
          openingBalance: form.distributor_opening_balance,
          openingBalanceDate: form.distributor_opening_balance_date,
        }}
        onSave={({ openingBalance, openingBalanceDate }) =>
          change(fromBalance(openingBalance, openingBalanceDate as string | undefined))
        }
      />
    </>
  );
}

const styles = StyleSheet.create({
  fields: { paddingHorizontal: 16 },
  firstFields: { paddingTop: 16 },
  details: { paddingBottom: 16 },
});

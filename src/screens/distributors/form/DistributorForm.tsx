/*
 * Edits one distributor, new or existing, and passes the form to the saving hook. Typing a GSTIN
 * drives two things side by side: the look-up, whose answer is merged into the form, and the form
 * itself, which drops what belonged to the former number. Address, email, opening balance and GST
 * type are edited in drawers that write back through `change`. What is locked follows from the
 * form, except for an address typed here, which is remembered separately.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Wallet from 'lucide-react-native/icons/wallet';

import type { District } from '@/api/geography';
import { AddEmailId } from '@/components/AddEmailId';
import { DrawerAddAddress } from '@/components/DrawerAddAddress';
import { DrawerAddOpeningBalance } from '@/components/DrawerAddOpeningBalance';
import { DrawerSelectWithGST } from '@/components/DrawerSelectWithGST';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { FirmAddress, FirmEmail, FirmRegistration } from '@/components/party/FirmParts';
import { useGstinLookUp } from '@/components/party/useGstinLookUp';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { useForm } from '@/core/hooks/useForm';
import { useLatest } from '@/core/hooks/useLatest';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, INR, readAmount } from '@/core/values';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import {
  chooseGstType,
  enterGstin,
  fromAddress,
  fromBalance,
  inDistrict,
  isLocked,
  toAddress,
  withRegistered,
  type DistributorForm as Form,
} from '../distributorForm';
import { DistributorFields } from './DistributorFields';
import { useDistributorSaving } from './useDistributorSaving';

type Props = {
  given: Form;
  /** What the district search came back with. */
  returned?: { districtObj?: District };
  /** Where a new distributor is waited for. */
  toScreen: RouteName;
};

/**
 * One value names the open drawer, so two can never be open together.
 */
type Drawer = 'gst' | 'address' | 'email' | 'balance';

export function DistributorForm({ given, returned, toScreen }: Props) {
  const { parties } = ovStrings;
  // The id decides between adding and editing: it sets the title, the button text and whether the
  // GSTIN field takes the focus.
  const isNew = given.distributor_id === undefined;
  const { form, change, field } = useForm(given);
  // A look-up answers later than the render that started it. Merging into the form of that older
  // render would lose what was typed meanwhile, such as the mobile number.
  const latestForm = useLatest(form);
  const business: Partial<District> = useAppSelector((state) => state.businessProfile.business_profile);
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  const [drawer, setDrawer] = useState<Drawer | null>(null);
  const frame = (name: Drawer) => ({ isModalVisible: drawer === name, onCloseModal: () => setDrawer(null) });
  /** Typed here, so that it stays open to correction also where the firm is verified. */
  const [ownAddress, setOwnAddress] = useState<string | null>();

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_AddDistributor_Landed), []);
  // Id, name and state change in one step, so the form never mixes two districts.
  useReturnedParams(returned, ({ districtObj }) => {
    if (districtObj) change(inDistrict(districtObj));
  });

  // The found firm is merged together with the number it was asked for, while fields the register
  // does not know stay as typed. A refusal empties the number, which locks the remaining fields
  // again for a registered firm.
  const lookUp = useGstinLookUp({
    take: (found, gstin) => change(withRegistered({ ...latestForm.current, distributor_gstin: gstin }, found)),
    refuse: () => change({ distributor_gstin: '', is_verified: false, is_composition_dealer: false }),
  });
  const { isSending, isSaving, save } = useDistributorSaving(form, { change, toScreen });

  const { isRegistered, is_verified } = form;
  const isEmptyLocked = isLocked(form);
  // The address counts as the user's own only while the form still shows exactly the saved text.
  // If a look-up replaces 1 Mall Road with the registered address, the comparison fails and the
  // lock applies again.
  const isOwnAddress = Boolean(ownAddress) && form.distributor_address === ownAddress;
  const isAddressLocked = isEmptyLocked || (isLocked(form, 'distributor_address') && !isOwnAddress);
  // There is no button until a district is chosen, and it shows as loading during a look-up as
  // well as during saving. Once the firm is verified the GST type can no longer be changed, and an
  // existing distributor who was verified when opened keeps his GSTIN.
  return (
    <>
      <MoleculeScreen
        title={isNew ? parties.add_distributor : parties.edit_distributor}
        isLoading={isSending}
        scrolls
        bottomButton={
          form.district_id
            ? { title: isNew ? ovStrings.btn_save : ovStrings.btn_update, isLoading: isSaving || lookUp.isAsking, onPress: save }
            : undefined
        }
      >
        <FirmRegistration
          title={parties.distributor_is}
          isRegistered={isRegistered}
          isComposition={form.is_composition_dealer}
          hint={ovStrings.stock.fill_details_note}
          onChoose={is_verified ? undefined : () => setDrawer('gst')}
          gstin={{
            title: parties.distributor_gstin,
            value: form.distributor_gstin,
            isVerified: is_verified,
            isLookedUp: lookUp.isSlow,
            isAutoFocus: isNew,
            isDisabled: !isNew && Boolean(given.is_verified),
            // The look-up and the form both have to learn of each text. `enterGstin` drops the
            // mark and the registered values with the first changed character, so the details of
            // one firm never stand under the number of another.
            onChangeText: (gstin) => {
              lookUp.type(gstin);
              change(enterGstin(form, gstin));
            },
          }}
        />
        <DistributorFields form={form} field={field} />
        <HintBand text={parties.addition_info} />
        <View style={styles.details}>
          <FirmAddress
            address={form.distributor_address}
            place={form}
            isDisabled={isAddressLocked}
            onPress={() => setDrawer('address')}
          />
          <FirmEmail email={form.distributor_email_address} isDisabled={isEmptyLocked} onPress={() => setDrawer('email')} />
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
              // A balance of 0 shows no amount, and while the GSTIN is missing a tap on the row
              // opens nothing.
              if (!isEmptyLocked) setDrawer('balance');
            }}
          />
        </View>
      </MoleculeScreen>
      <DrawerSelectWithGST
        {...frame('gst')}
        isGst={isRegistered}
        onChangeGstType={(withGst) => {
          // `chooseGstType` empties the GSTIN, so the look-up is told of the empty text too and
          // both stay in step. For a firm without GST the district of the business is filled in;
          // for one with GST the district is cleared.
          lookUp.type('');
          change(chooseGstType(form, withGst, business));
        }}
      />
      <DrawerAddAddress
        {...frame('address')}
        data={toAddress(form)}
        onSave={(address) => {
          // The text remembered is the one that goes into the form, not the raw input of the
          // drawer; otherwise the comparison for the user's own address could fail and lock it
          // straight after saving.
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

const styles = StyleSheet.create({ details: { paddingBottom: 16 } });

/*
 * Holds the form for a party, for adding and for editing alike. The outer component fixes the
 * parameters the form was opened with, and `Form` turns them into starting values once. After
 * that, changes come from typing, the three drawers, the district search and the GSTIN look-up,
 * and they all go through `change`. The rules for merging them live in `partyForm`, and
 * `usePartySaving` checks and sends the result.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { District } from '@/api/geography';
import { AddEmailId } from '@/components/AddEmailId';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerAddAddress } from '@/components/DrawerAddAddress';
import { DrawerSelectWithGST } from '@/components/DrawerSelectWithGST';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { FirmAddress, FirmEmail, FirmRegistration } from '@/components/party/FirmParts';
import { useGstinLookUp } from '@/components/party/useGstinLookUp';
import { useForm } from '@/core/hooks/useForm';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useLatest } from '@/core/hooks/useLatest';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { rootNavigate } from '@/navigation/navigation';
import { MoreScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { ADD_EXPENSE_PARTY_MODES, enterGstin, fromAddress, toAddress, toForm, withRegistered } from './partyForm';
import { usePartySaving } from './usePartySaving';

type Params = ParamsByRoute['ScrAddExpenseParty'];

/** Adds somebody who is paid by an expense, or edits the one whose expenses are open. */
export function ScrAddExpenseParty() {
  // The district search brings back nothing but a district.
  const opening = useHeldParams<'ScrAddExpenseParty'>(({ districtObj }) => !districtObj);
  // A changed key mounts a new `Form`, which is what makes the starting values be read again.
  // Coming back with a district must not count as an opening, or everything typed so far would be
  // lost.
  return <Form key={useOpening(opening)} {...opening} />;
}

/**
 * One value for all three, so two drawers can never be open together; null means that none is.
 */
type Drawer = 'gst' | 'address' | 'email';

function Form({ view, initiallyFilledInfo }: Params) {
  const { expense, parties } = ovStrings;
  // Anything but the edit mode counts as adding, a missing `view` included.
  const isNew = view !== ADD_EXPENSE_PARTY_MODES.edit;
  const business: Partial<District> = useAppSelector((state) => state.businessProfile.business_profile);
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  // Concerns new parties alone: an existing one is judged by its own GSTIN, whatever bill is being
  // entered. An expense where the GST question is still open does not count as one with GST.
  const hasGstBill = useAppSelector(({ addExpense }) => isNew && addExpense.expense_detail.expense_with_gst === true);
  // The initialiser runs once per mount, so later changes to the business profile or the expense
  // do not overwrite what has been typed.
  const [given] = useState(() => toForm(initiallyFilledInfo, business, hasGstBill));
  const { form, change, field } = useForm(given);
  // The look-up answers some time after it was asked. Reading the form through this keeps what was
  // typed in the meantime, where the `form` of an older render would put back old values.
  const latestForm = useLatest(form);
  const [drawer, setDrawer] = useState<Drawer | null>(null);
  // Gives each drawer its visibility and its way to close, both derived from the single `drawer`
  // state.
  const frame = (name: Drawer) => ({ isModalVisible: drawer === name, onCloseModal: () => setDrawer(null) });

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_AddDistributor_Landed), []);
  useReturnedParams(useParams<'ScrAddExpenseParty'>(), ({ districtObj }) => {
    if (districtObj) {
      // Picks out the three fields that name the district; an address or PIN code already entered
      // stays as it is.
      const { district_id, district_name, state_name } = districtObj;
      change({ district_id, district_name, state_name });
    }
  });

  // A found firm is laid over the newest form, and `withRegistered` keeps the typed values the
  // register lacks. A refusal empties the number and its marks but leaves the name, the district
  // and the rest.
  const lookUp = useGstinLookUp({
    take: (found) => change(withRegistered(latestForm.current, found)),
    refuse: () => change({ party_gstin: '', is_verified: false, isComposition: false }),
  });
  const { isSending, isSaving, save } = usePartySaving(form, isNew);

  const { isRegistered } = form;
  // Both conditions are needed. A stored party with `is_verified` true but no GSTIN starts with
  // `isRegistered` false, so it counts as unverified here and its fields stay open.
  const isVerified = Boolean(form.is_verified) && isRegistered;
  // Verification locks the choice of registration, the district, the name and the address, while
  // mobile number and email stay open. The GSTIN is locked only when editing. On a new party it
  // can still be changed, and a different number clears `is_verified`, which opens the other
  // fields again.
  return (
    <>
      <MoleculeScreen
        title={isNew ? expense.add_new_party : expense.edit_party}
        isLoading={isSending}
        scrolls
        bottomButton={{
          title: isNew ? ovStrings.btn_save : ovStrings.btn_update,
          isLoading: isSaving || lookUp.isAsking,
          onPress: save,
        }}
      >
        <FirmRegistration
          title={expense.party_is}
          isRegistered={isRegistered}
          isComposition={form.isComposition}
          hint={ovStrings.bills.fill_the_details}
          onChoose={isVerified ? undefined : () => setDrawer('gst')}
          gstin={{
            title: expense.party_gstin,
            value: form.party_gstin,
            isVerified,
            isLookedUp: lookUp.isSlow,
            isAutoFocus: isNew,
            isDisabled: !isNew && isVerified,
            onChangeText: (gstin) => {
              // The look-up hears of every text, but the form may not change: for a text longer
              // than `GSTIN_LENGTH`, or the same as before, `enterGstin` returns an empty object.
              lookUp.type(gstin);
              change(enterGstin(form, gstin));
            },
          }}
        />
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
          <FirmAddress address={form.party_address} place={form} isDisabled={isVerified} onPress={() => setDrawer('address')} />
          <FirmEmail email={form.party_email} onPress={() => setDrawer('email')} />
        </View>
      </MoleculeScreen>
      <DrawerSelectWithGST
        {...frame('gst')}
        isGst={isRegistered}
        onChangeGstType={(isRegisteredNow) => {
          // The look-up is given an empty text, while `party_gstin` remains in the form and is
          // there again after switching back. If the party is saved as unregistered, `toRequest`
          // leaves the number out.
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
  details: { paddingBottom: 16 },
});

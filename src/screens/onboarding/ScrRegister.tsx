/*
 * Collects the details of a business, adds it once, then fetches the access to it and opens it.
 * Saving has two stages that can fail separately: `add` creates the business and keeps its entry
 * in `added`, and `save` asks for access with that entry. A press after a failed second stage
 * therefore repeats only that stage. `added` also decides where the way back leads. For a branch
 * the same form leaves out the owner, the email and the referral code.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';

import type { RequestOptions } from '@/api/fetchAPI';
import { PINCODE_LENGTH } from '@/api/geography';
import { addBusiness, type NewBusiness } from '@/api/registration';
import { getBusinessUserAccess, type BusinessEntry } from '@/api/session';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useDeed } from '@/core/deeds/useDeed';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { useParams } from '@/core/hooks/useParams';
import { usePlace } from '@/core/hooks/usePlace';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { openBusiness } from '@/core/session';
import { watchSignIn } from '@/core/signIn';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store } from '@/store';
import { updatePassport } from '@/store/passport';

import { findProblem, isEmail, newBusiness, startForm } from './registerForm';

/**
 * Both `read` and `change` below resolve to this without a request of their own; 200 is the status
 * that `add` tests for.
 */
const ADDED = { statusCode: 200, message: '', data: {} };

/** Registers a new user's business, or a further branch for one who has a business already. */
export function ScrRegister() {
  const navigation = useNavigation();
  const { typed, business_type } = useParams<'ScrRegister'>();
  // The initializer reads the store once, at mounting. What changes there later, such as the token
  // that `addAlone` stores, cannot turn a registration into a branch form halfway.
  const [{ isBranch, initial }] = useState(() => startForm(store.getState()));
  // Details typed earlier win over the initial ones. `holdBack` gives the form to the business
  // type screen under the same name, `typed`, so they can come back here as a parameter.
  const { form, field } = useForm(typed ?? initial);
  const [isEmailWrong, setIsEmailWrong] = useState(false);
  const [isReferralOpen, setIsReferralOpen] = useState(false);
  // `pinOfPlace` tells which pin code the found place belongs to. The district is drawn only while
  // it equals the field: a place found for 110001 is hidden as soon as the field holds 110002.
  const { code: pinOfPlace, found: place, enter: lookUpPlace } = usePlace({ code: typed?.business_pin_code ?? '' });
  /** The business of this form, from the moment it exists: it must not be added twice. */
  const [added, setAdded] = useState<BusinessEntry>();

  useEffect(() => void trackMarketingEvent(MarketingEvent.Onboarding_Registration_Landed), []);

  /** By the last press. */
  const asked = useRef<NewBusiness>(undefined);
  /** A deed is written down, where no token may lie. An earlier request, which is sent again, is answered with the token of then. */
  async function addAlone(request: NewBusiness, sent: RequestOptions) {
    // Taken before the request goes out, and asked after the answer is in: a token that comes too
    // late for this sign-in is not stored.
    const isOpen = watchSignIn();
    const { data, ...reply } = await addBusiness(request, sent);
    // Splits the token from the rest. Only the rest is returned to `useDeed`; the token goes no
    // further than the store.
    const { auth_token, ...business } = data;
    // The request is compared by identity, not by content, so the answer to an object kept from an
    // earlier press stores no token even when both hold the same details.
    if (auth_token && request === asked.current && isOpen()) store.dispatch(updatePassport({ auth_token }));
    return { ...reply, data: business };
  }

  // What was changed after an answer was lost can be corrected in the business's profile, once it is open.
  const addOnce = useDeed({
    kind: 'business',
    // Of a name typed anew one is asked, too. A business cannot become one of the other type.
    lineOf: ({ business_type }) => (business_type === 'Retailer' ? 'New pharmacy' : 'New distributor'),
    add: addAlone,
    read: async () => ADDED,
    // Sends no correction: it tells the user where to make it, and counts the business as added.
    change: async () => {
      showFailure('Saved before your last change. Please correct it in the business profile');
      return ADDED;
    },
  });
  // Gives `save` an entry only when the business was added. A problem in the form or a refused
  // request shows its message here, and `save` then stops.
  const add = async () => {
    const problem = findProblem(form);
    if (problem) return showFailure(problem);
    // Has to be set before `addOnce` runs, because `addAlone` compares its request with it when
    // the answer arrives.
    asked.current = newBusiness(form, business_type, store.getState());
    const { data, statusCode, message } = await addOnce(asked.current);
    if (statusCode !== 200) return showFailure(message);
    void trackMarketingEvent(MarketingEvent.Onboarding_Registration_Successful);
    // The answer holds the user's record and the id of the business side by side. They become one
    // entry, in which this id wins over one the record may have.
    const entry = { ...data.business_users!, business_id: data.business_id! };
    // Kept in state for the next press and returned for this one: the `added` that the running
    // `save` sees is still undefined.
    setAdded(entry);
    return entry;
  };

  const [isSaving, save] = useBusy(async () => {
    const entry = added ?? (await add());
    // Someone who left during the adding is not pulled onward. The entry is in `added` by then, so
    // a later press on this form goes straight to the access.
    if (!entry || !navigation.isFocused()) return;
    // Read only now and not at the press, because the adding may just have put a new token into
    // the store.
    const { auth_token } = store.getState().passport;
    const { data, statusCode, message } = await getBusinessUserAccess({ auth_token, business_id: entry.business_id });
    // Asked a second time, since the user can leave during this request as well as during the
    // first.
    if (!navigation.isFocused()) return;
    // `added` stays set here, so pressing the button again fetches the access and does not
    // register anew.
    if (statusCode !== 200) return showFailure(message);
    // The record is stored together with its token: the tabs below may hold another business.
    openBusiness({ ...data, is_orvanta_user: true }, { entry, logsIn: false });
    openRoute(LandingScreens.ScrSuccessfulRegistration);
  });

  /** Whoever went back to a fresh form would add the same business again. */
  const holdBack = () => {
    // While a save is running the step back is taken as handled and nothing moves. Whether the
    // business exists, and so which way back is right, is not known yet.
    if (isSaving) return true;
    // The list there has the new business, which only lacks the access.
    if (added) openRoute(LandingScreens.ScrChooseBusiness);
    else openRoute(LandingScreens.ScrBusinessType, { typed: form });
    return true;
  };
  const stepBack = useBackStep(holdBack);

  const ReferralArrow = isReferralOpen ? ChevronUp : ChevronDown;
  return (
    <MoleculeScreen
      title={ovStrings.business_info}
      onBackPress={stepBack}
      scrolls
      bottomButton={{ title: isBranch ? 'Add Branch' : ovStrings.btn_register, isLoading: isSaving, onPress: save }}
    >
      <View style={styles.band}>
        <AtomText text="Fill in the Details below to Add" theme="headline_4" />
      </View>
      <View style={styles.fields}>
        <AtomTextGroupInput
          componentTitle={ovStrings.business_name}
          inpPlaceholder={ovStrings.business_name_placeholder}
          inpKeyboardType="default"
          isTitleCaseInput
          isRequired
          {...field('business_name')}
        />
        {!isBranch && (
          <>
            <AtomTextGroupInput
              componentTitle={ovStrings.business_owner_name}
              inpPlaceholder={ovStrings.business_owner_name_placeholder}
              inpKeyboardType="default"
              isTitleCaseInput
              isRequired
              autoComplete="name"
              {...field('business_owners_name')}
            />
            <AtomTextGroupInput
              componentTitle={ovStrings.business_email}
              inpPlaceholder={ovStrings.business_email_placeholder}
              inpKeyboardType="default"
              isRequired
              autoComplete="email"
              onBlur={() => setIsEmailWrong(!isEmail(form.business_user_email))}
              onTypeComplete={(email) => isEmail(email) && setIsEmailWrong(false)}
              showErrorTooltip={isEmailWrong && form.business_user_email === ''}
              {...field('business_user_email', isEmailWrong ? ' Email ID is Incorrect' : undefined)}
            />
          </>
        )}
        <AtomTextGroupInput
          componentTitle={ovStrings.business_pincode}
          inpPlaceholder={ovStrings.business_pincode_placeholder}
          maxCharacterCount={PINCODE_LENGTH}
          isRequired
          onTypeComplete={lookUpPlace}
          {...field('business_pin_code')}
        />
        {place?.district_name && pinOfPlace === form.business_pin_code ? (
          <AtomTextGroupInput
            componentTitle={ovStrings.parties.district}
            inpPlaceholder="District, State"
            inpValue={`${place.district_name} , ${place.state_name}`}
            isDisabled
          />
        ) : null}
        {!isBranch && (
          <AtomPressable
            aria-expanded={isReferralOpen}
            onPress={() => setIsReferralOpen(!isReferralOpen)}
            style={styles.referral}
          >
            <AtomText text={ovStrings.additional_info} theme="headline_3" />
            <ReferralArrow size={24} color={themeColors.dark} />
          </AtomPressable>
        )}
        {isReferralOpen && (
          <AtomTextGroupInput
            componentTitle={ovStrings.referral_code}
            inpPlaceholder={ovStrings.referral_code_placeholder}
            inpKeyboardType="default"
            isOptional
            marginTop={8}
            {...field('business_referral_code')}
          />
        )}
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.gray2 },
  fields: { paddingHorizontal: 16, paddingTop: 16 },
  referral: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', height: 48 },
});

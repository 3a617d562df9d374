/*
 * Supplies the blocks from which the form of a firm is put together: registration, address and
 * email. They hold no state: values come in as props, and a press goes back to the form, which
 * opens whatever edits the value. Address and email share one layout and the same way of being
 * disabled.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';

import { ChoiceRow } from '@/components/ChoiceRow';
import { HintBand } from '@/components/HintBand';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { CompositionNote } from './CompositionNote';
import { GstinField } from './GstinField';

/**
 * `gstin` is required for an unregistered firm as well, though its field is drawn only when
 * `isRegistered` is true. The form can thus pass the same props while the choice goes back and
 * forth.
 */
type RegistrationProps = {
  title: string;
  isRegistered: boolean;
  isComposition?: boolean | null;
  hint: string;
  gstin: ComponentProps<typeof GstinField>;
  /** Missing where the register has decided it. */
  onChoose?: () => void;
};

/** How the form of a firm begins: whether it is registered for GST, and under which number. */
export const FirmRegistration = ({ title, isRegistered, isComposition, hint, gstin, onChoose }: RegistrationProps) => (
  <>
    <ChoiceRow
      title={title}
      value={isRegistered ? ovStrings.parties.gst_registered : ovStrings.parties.non_gst_registered}
      onPress={onChoose}
    />
    <HintBand text={hint} />
    <View style={styles.gstin}>{isRegistered && <GstinField {...gstin} />}</View>
    {isComposition ? <CompositionNote /> : null}
  </>
);

/**
 * Each part may be missing or null, as in a record that is only partly filled in; the values go on
 * to the rows unchanged.
 */
type Place = { district_name?: string | null; state_name?: string | null; pincode?: string | number | null };
type DetailProps = { isDisabled?: boolean; onPress: () => void };

/**
 * The street comes separately from `place`, which holds what belongs to the district and the
 * postal code.
 */
export const FirmAddress = ({ address, place, isDisabled, onPress }: DetailProps & { address?: string; place: Place }) => (
  <TransactionAdditionalInfo
    leftIcon={<MapPin size={24} color={themeColors.dark} />}
    infoTitle={ovStrings.parties.business_address}
    isDisabled={isDisabled}
    addedInformation={[
      { label: 'Address', value: address },
      { label: 'District', value: place.district_name },
      { label: 'State', value: place.state_name },
      { label: 'Pincode', value: place.pincode },
    ]}
    onPressTitleRow={() => {
      // Asked again at the press, so that a disabled block cannot open the editing even if its
      // title row still reports presses.
      if (!isDisabled) onPress();
    }}
  />
);

/**
 * Title and label are the same text here, as there is a single value to show.
 */
export const FirmEmail = ({ email, isDisabled, onPress }: DetailProps & { email?: string }) => (
  <TransactionAdditionalInfo
    leftIcon={<Mail size={24} color={themeColors.dark} />}
    infoTitle={ovStrings.parties.email_id}
    isDisabled={isDisabled}
    addedInformation={[{ label: ovStrings.parties.email_id, value: email }]}
    onPressTitleRow={() => {
      // The same guard as for the address.
      if (!isDisabled) onPress();
    }}
  />
);

/**
 * The box is drawn without a field too, and its top padding then leaves 16 points below the hint.
 */
const styles = StyleSheet.create({ gstin: { paddingHorizontal: 16, paddingTop: 16 } });

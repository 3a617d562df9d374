/*
 * Shows the district, name, mobile number and drug license of a distributor. The values live in
 * the form of the parent, and text changes go back through `field`; only the warning colour of the
 * mobile number is state of its own. The district is not typed but picked on another screen, which
 * returns it to the adding screen by route.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import type { useForm } from '@/core/hooks/useForm';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens, UniversalSearchScreens } from '@/navigation/routes';

import { isLocked, type DistributorForm } from '../distributorForm';

const MOBILE_LENGTH = 10;
/**
 * A missing number counts as length 0, so leaving the field empty marks it as well.
 */
const mobileLength = (text?: string) => String(text ?? '').length;

type Props = Pick<ReturnType<typeof useForm<DistributorForm>>, 'form' | 'field'>;

/** Who the distributor is, and how to reach him. */
export function DistributorFields({ form, field }: Props) {
  const { parties } = ovStrings;
  // Without a field name only the first lock rule applies: a registered firm whose GSTIN is still
  // empty.
  const isEmptyLocked = isLocked(form);
  // The mark is set when the field is left, so nobody is warned in the middle of typing. It only
  // colours the field and does not hold back saving.
  const [isMobileShort, setIsMobileShort] = useState(false);
  return (
    <View style={styles.fields}>
      <AtomTextGroupInput
        componentTitle={parties.district_of_distributor}
        inpPlaceholder="Select District"
        isRequired
        isKeyboardOpenOnClick
        isDisabled={isLocked(form, 'district_id')}
        inpValue={form.district_name}
        rightIcon={<RowArrow />}
        onPress={() => openRoute(UniversalSearchScreens.ScrSearchDistrict, { screen: PurchaseScreens.ScrAddDistributor })}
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
        isRequired={!form.isRegistered}
        isDisabled={isEmptyLocked}
        inputBackgroundColor={isMobileShort && !isEmptyLocked ? themeColors.redBgSecondary : undefined}
        {...field('distributor_mobile_number')}
        onBlur={() => setIsMobileShort(mobileLength(form.distributor_mobile_number) !== MOBILE_LENGTH)}
        onTypeComplete={(text) => {
          // The tenth digit takes the mark away at once, without waiting for the field to be left.
          // The passed text is used because `form` still holds the value of the last render.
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
  );
}

const styles = StyleSheet.create({ fields: { paddingHorizontal: 16 } });

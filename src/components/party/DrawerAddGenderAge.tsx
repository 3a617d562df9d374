/*
 * Lets a date of birth and an age in years and months fill each other in, next to a choice of
 * gender. `Body` holds the form: `changeAge` works out a birth date from a typed age, and
 * `changeBirth` works out the age from a chosen date. Both reckon from the same `today`, so the
 * two directions agree on the day. The record outside changes only on saving, when the whole form
 * goes to `onSaveCustomer`.
 */
import { View } from 'react-native';
import dayjs from 'dayjs';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateField } from '@/components/DateField';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeDropdown } from '@/components/MoleculeDropdown';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { useToday } from '@/core/hooks/useToday';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';

import { ageOn, ageProblem, birthFromAge, type Age } from './ages';

export type GenderAge = Age & { customer_gender?: string | null };

type Props = DrawerProps & { customer?: GenderAge; onSaveCustomer: (person: GenderAge) => void };

/**
 * The form keeps the label of a choice: picking the first entry puts `Male` into
 * `customer_gender`, and the selected item is built from that text again.
 */
const GENDERS = [
  { label: 'Male', value: 'male' },
  { label: 'Female', value: 'female' },
  { label: 'Other', value: 'other' },
];

/** A person's gender and age. A date of birth gives the age, and a typed age the month of birth. */
export const DrawerAddGenderAge = ({ customer, onSaveCustomer, ...drawer }: Props) => (
  <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={ovStrings.bills.add_gender_age}>
    <Body
      given={customer}
      onSave={(person) => {
        // Hands the person over first and then closes, without waiting for an answer.
        onSaveCustomer(person);
        drawer.onCloseModal?.();
      }}
    />
  </MoleculeBottomDrawer>
);

/**
 * `given` may be missing for a person without a record; the empty object then leaves the four
 * fields undefined. Just these four are copied, so nothing else of the customer comes back through
 * `onSave`.
 */
function Body({ given = {}, onSave }: { given?: GenderAge; onSave: (person: GenderAge) => void }) {
  const { parties } = ovStrings;
  const { form, change } = useGivenForm<GenderAge>({
    customer_gender: given.customer_gender,
    customer_dob: given.customer_dob,
    customer_age_in_years: given.customer_age_in_years,
    customer_age_in_months: given.customer_age_in_months,
  });
  const today = dayjs(useToday()).toDate();

  // `age` holds only the field that was typed in. It is laid over the form before the check, so
  // typing 6 months beside 40 years is judged, and turned into a birth date, as 40 years and 6
  // months.
  const changeAge = (age: Age) => {
    const typed = { ...form, ...age };
    const problem = ageProblem(typed);
    if (problem) showFailure(problem);
    const customer_dob = problem ? undefined : birthFromAge(today, typed);
    // The typed text goes into the form even when it has a problem, or else the field would refuse
    // the keystroke. The birth date is replaced only when one could be worked out.
    change(customer_dob ? { ...age, customer_dob } : age);
  };
  // A future date is reported and leaves the form alone, so the field goes on showing the former
  // date. `isAfter` is strict: a date equal to `today` passes. Otherwise date and age change in
  // one step, and the age from `ageOn` takes the place of what was typed.
  const changeBirth = (customer_dob: string) => {
    if (dayjs(customer_dob).isAfter(today)) showFailure('Date of Birth Cannot be in Future');
    else change({ customer_dob, ...ageOn(today, customer_dob) });
  };

  return (
    <DrawerForm action={ovStrings.btn_save} onPress={() => onSave(form)}>
      <MoleculeDropdown
        heading={ovStrings.gender}
        placeholder={ovStrings.gender}
        isBorder
        data={GENDERS}
        bindLabel="label"
        selectedItem={form.customer_gender ? { label: form.customer_gender } : null}
        onSelect={({ label }) => change({ customer_gender: label })}
        marginBottom={24}
      />
      <DateField title="Date of Birth" isTodayPreset placeholder="DD-MM-YYYY" value={form.customer_dob} onChange={changeBirth} />
      <View style={fieldRows.row}>
        <View style={fieldRows.half}>
          <AtomTextGroupInput
            componentTitle={parties.customer_age_years}
            inpPlaceholder={parties.enter_age}
            inpValue={form.customer_age_in_years}
            onChangeText={(customer_age_in_years) => changeAge({ customer_age_in_years })}
          />
        </View>
        <View style={fieldRows.half}>
          <AtomTextGroupInput
            componentTitle={parties.customer_age_months}
            inpPlaceholder={parties.enter_age}
            inpValue={form.customer_age_in_months}
            onChangeText={(customer_age_in_months) => changeAge({ customer_age_in_months })}
          />
        </View>
      </View>
    </DrawerForm>
  );
}

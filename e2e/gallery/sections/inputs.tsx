/*
 * Lays out text fields, a search box and dropdowns in many of their states, such as disabled,
 * wrong, emptied, prefixed, counted and multiline. The fields take their value from outside, so
 * `Field` holds the text of a sample in local state, and `Kept` does the same by hand where the
 * stored value differs from what was typed. `Inputs` stacks all the pieces and `Row` puts some of
 * them side by side. No state leaves the component that holds it, so leaving the section resets
 * every sample.
 */
import { Children, useState, type ComponentProps, type ReactNode } from 'react';
import { View } from 'react-native';
import Calculator from 'lucide-react-native/icons/calculator';
import ChevronDown from 'lucide-react-native/icons/chevron-down';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeDropdown } from '@/components/MoleculeDropdown';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { themeColors } from '@/core/theme';

/**
 * Derived from the component, so a prop added to AtomTextGroupInput is accepted by `Field` with no
 * change here.
 */
type FieldProps = ComponentProps<typeof AtomTextGroupInput>;

/** A field with an owner, so that it can be typed into. */
function Field({ inpValue, ...props }: FieldProps) {
  // The prop is only the starting value; a later change of `inpValue` by the parent would be
  // ignored. It may be missing, as for 'Address Line', or a number, as the 12 of 'Discount', which
  // turns into a string once the field is typed into.
  const [value, setValue] = useState(inpValue);
  // The spread comes first so that the state and its setter win; an `onChangeText` given by a
  // caller is overridden.
  return <AtomTextGroupInput {...props} inpValue={value} onChangeText={setValue} />;
}

/**
 * Wraps each child in a box with `flex: 1`, so the columns are equally wide whatever they contain:
 * two fields take a half each and three a third each, after the gaps of 16. `Children.map` also
 * supplies the keys. A fragment would count as one child, and a null child would still take up a
 * column.
 */
const Row = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: 16 }}>
    {Children.map(children, (child) => (
      <View style={{ flex: 1 }}>{child}</View>
    ))}
  </View>
);

/**
 * Each number is wrapped in an object because the dropdowns are told by `bindLabel` which property
 * to show. Being built once, outside the components, the objects stay the same between renders, so
 * the selected one is the very object found in the list.
 */
const SIZES = [10, 20, 50, 100, 200, 500].map((page_size) => ({ page_size }));

/**
 * The negative margin widens the grey band by 16 on both sides, and the equal padding brings the
 * content back in line with the fields below.
 */
function Searches() {
  // Set by `onTypeComplete` and echoed in the text below the box, which shows what the search
  // field reported and when.
  const [found, setFound] = useState('');
  return (
    <View style={{ marginHorizontal: -16, marginBottom: 16, padding: 16, backgroundColor: themeColors.grayBackground }}>
      <MoleculeSearchField placeholder="Search" value={found} onTypeComplete={setFound} />
      <AtomText text={`Searched: ${found}`} />
    </View>
  );
}

function Dropdowns() {
  // Starts at the second entry, 20. Both dropdowns write here but only the left one reads it:
  // choosing 50 on the right makes the left show 50, while the right is still given no selected
  // item.
  const [size, setSize] = useState(SIZES[1]);
  return (
    <Row>
      <MoleculeDropdown
        heading="Rows"
        isRequired
        isBorder
        data={SIZES}
        bindLabel="page_size"
        selectedItem={size}
        onSelect={setSize}
      />
      <MoleculeDropdown heading="None chosen" placeholder="Select" data={SIZES} bindLabel="page_size" onSelect={setSize} />
    </Row>
  );
}

/** Of owners that keep something else than the typed text. */
function Kept() {
  // Capitals are applied before storing, so typing "rack 12b" hands "RACK 12B" back to the field
  // as its value.
  const [rack, setRack] = useState('RACK 12');
  // Undefined until something is typed. The conversion loses part of the text: "12." is stored as
  // 12 and an emptied field as 0, so the value handed back can differ from what was typed.
  const [rate, setRate] = useState<number>();
  return (
    <>
      <Row>
        <AtomTextGroupInput
          componentTitle="In capitals"
          inpKeyboardType="default"
          isCapitalizedInput
          inpValue={rack}
          onChangeText={(text) => setRack(text.toUpperCase())}
        />
        <AtomTextGroupInput
          componentTitle="Kept as a number"
          inputPrefix="₹"
          decimals={2}
          inpValue={rate}
          onChangeText={(text) => setRate(Number(text))}
        />
      </Row>
      <Row>
        <Field componentTitle="Whole numbers" decimals={0} inpValue="1234" />
        <Field componentTitle="Below zero, too" isSigned inpValue="-5" />
      </Row>
    </>
  );
}

/**
 * Some starting values sit at a limit set by their props: the mobile number has exactly the ten
 * characters that are both minimum and maximum, and "RACK B12" uses eight of its ten.
 */
export function Inputs() {
  // Counts the presses on 'Type of Charge', which uses AtomTextGroupInput directly because its
  // text comes from this count and not from typing. At 0 the value is undefined, leaving the
  // placeholder; the first press gives "Home Delivery Within 1 Km of the old market".
  const [opened, setOpened] = useState(0);
  return (
    <View>
      <Searches />
      <Kept />
      <Row>
        <Field componentTitle="Address Line" inpPlaceholder="Address" inpKeyboardType="default" />
        <Field componentTitle="Batch No" isRequired inpValue="DL24K081" inpKeyboardType="default" isCapitalizedInput />
      </Row>
      <Row>
        <Field componentTitle="Wrong, while focused" inpValue="SGMT00001XX" isCorrect={false} inpKeyboardType="default" />
        <Field componentTitle="Disabled" isDisabled isRequired inpValue="Karnataka" />
      </Row>
      <Row>
        <Field componentTitle="Emptied" isRequired showErrorTooltip inpValue="" />
        <Field componentTitle="With a counter" inpValue="RACK B12" maxCharacterCount={10} inpKeyboardType="default" />
      </Row>
      <Field componentTitle="Mobile Number" isRequired minCharacterCount={10} maxCharacterCount={10} inpValue="9000000001" />
      <Field componentTitle="MRP Including GST" isRequired inputPrefix="₹" inpValue="1245863500.75" />
      <Field componentTitle="Discount" isOptional inputSuffix="%" inpValue={12} />
      <Field
        componentTitle="Sale Rate Including GST"
        inputPrefix="₹"
        inpValue="112"
        isRHSComponentPresent
        componentRHS={<Calculator size={20} color={themeColors.secondary} />}
      />
      <AtomTextGroupInput
        componentTitle="Type of Charge"
        isRequired
        isKeyboardOpenOnClick
        inpValue={opened ? `Home Delivery Within ${opened} Km of the old market` : undefined}
        inpPlaceholder="Choose a charge"
        rightIcon={<ChevronDown size={24} color={themeColors.dark} />}
        onPress={() => setOpened(opened + 1)}
      />
      <Field
        componentTitle="Business email"
        inpKeyboardType="default"
        inpValue="asha@pharmacy"
        incorrectTooltip="Email ID is Incorrect"
      />
      <Field
        componentTitle="Unit per pack"
        isRequired
        inpValue="10"
        componentDescription="For a 10 tablets strip, units per pack is 10"
      />
      <Field
        componentTitle="GST Number"
        inpKeyboardType="default"
        inpValue="29ABCDE1234F1Z5"
        verifiedText="GST Number Verified"
      />
      <Field
        componentTitle="Several lines"
        isMultilineInput
        inpKeyboardType="default"
        inpValue="Shop 14, Sri Venkateshwara Complex, Old Market Road, Hubballi"
      />
      <Field
        componentTitle="Remarks"
        isMultilineInput
        inputBoxHeight={104}
        inpKeyboardType="default"
        inpValue="Call before delivery"
      />
      <Row>
        <Field componentTitle="Qty" inpValue="12450" />
        <Field componentTitle="Free" inpValue="" isRequired showErrorTooltip />
        <Field componentTitle="Rate" inputPrefix="₹" inpValue="120.50" />
      </Row>
      <Dropdowns />
    </View>
  );
}

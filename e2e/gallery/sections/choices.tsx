/*
 * Shows radios, checkboxes, switches and the floating button, with and without labels. Several
 * samples share one state, some of them showing its opposite, so a press on one must be seen on
 * the others as well. The tests rely on the starting values and on the order of the samples.
 */
import { useState } from 'react';
import { View } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import { AtomCheckbox } from '@/components/AtomCheckbox';
import { AtomSwitch } from '@/components/AtomSwitch';
import { AtomText } from '@/components/AtomText';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { themeColors } from '@/core/theme';

import { Group, Sample } from '../parts';

export function Choices() {
  // One name for the whole group, so choosing one clears the other. The keyboard test tabs from
  // Invoice to Challan and on to "With GST", so nothing that takes the focus may be put between
  // them.
  const [type, setType] = useState('Invoice');
  // Drives four checkboxes, two of them inverted. One press on "With GST" clears it and "Checked",
  // and fills "With a description" and "Not checked".
  const [withGst, setWithGst] = useState(true);
  // A switch hands over its new value instead of leaving the toggling to its owner. "No reminders"
  // shows the opposite and so turns the value round: switched on, it reports true and stores
  // false.
  const [isOn, setIsOn] = useState(true);
  // Stays empty until the disabled choice is pressed. That choice has no `onPress`, only
  // `onDisablePress`, which gives the reason here instead of changing anything.
  const [note, setNote] = useState('');
  // Turned over by the floating button's own press, so both of its shapes can be seen in turn.
  const [isCollapsed, setIsCollapsed] = useState(false);
  return (
    <>
      <Group title="One of several">
        {['Invoice', 'Challan'].map((name) => (
          <Sample key={name} of="">
            <MoleculeCheckboxGroup isRadio inpLabel={name} isChecked={type === name} onPress={() => setType(name)} />
          </Sample>
        ))}
      </Group>
      <Group title="Yes or no" isWide>
        <MoleculeCheckboxGroup inpLabel="With GST" isChecked={withGst} onPress={() => setWithGst(!withGst)} />
        <MoleculeCheckboxGroup
          inpLabel="With a description"
          description="A second line says what follows from this choice, and may itself need two lines."
          isChecked={!withGst}
          onPress={() => setWithGst(!withGst)}
        />
        <MoleculeCheckboxGroup
          inpLabel="Disabled, says why"
          isDisabled
          isRadio
          isChecked
          onDisablePress={() => setNote('This bill is already paid')}
        />
        <AtomText text={note} />
      </Group>
      <Group title="Without a label">
        <AtomCheckbox aria-label="Checked" isChecked={withGst} onPress={() => setWithGst(!withGst)} />
        <AtomCheckbox aria-label="Not checked" isChecked={!withGst} onPress={() => setWithGst(!withGst)} />
        <AtomCheckbox aria-label="Disabled" isRadio isChecked isDisabled />
      </Group>
      <Group title="Switches">
        <AtomSwitch aria-label="Reminders" isEnabled={isOn} onPress={setIsOn} />
        <AtomSwitch aria-label="No reminders" isEnabled={!isOn} onPress={(value) => setIsOn(!value)} />
        <AtomSwitch aria-label="Unit" isStaticColor isEnabled={isOn} onPress={setIsOn} />
      </Group>
      <Group title="Floating button" isWide>
        <View style={{ height: 88 }}>
          <MoleculeCollapseButton
            ButtonImage={<Plus size={24} color={themeColors.light} />}
            button_text="Create New Sale"
            is_collapsed={isCollapsed}
            onPress={() => setIsCollapsed(!isCollapsed)}
          />
        </View>
      </Group>
    </>
  );
}

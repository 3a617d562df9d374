/*
 * Shows the shared button in all its states, at rest and busy, and then with various contents. The
 * states are read from `buttonStates`, so a new one appears here by itself. Nearly all samples
 * raise one counter at the top, which makes it visible whether a press got through; the saving
 * sample raises it only when its work is done.
 */
import { useState } from 'react';
import Plus from 'lucide-react-native/icons/plus';
import Search from 'lucide-react-native/icons/search';

import { AtomButton, buttonStates, type ButtonState } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { useBusy } from '@/core/hooks/useBusy';
import { themeColors } from '@/core/theme';

import { Group, LONG_NAME, Sample } from '../parts';

/**
 * Stands in for a request: 1.5 seconds are enough to see the busy look come and go.
 */
const wait = () => new Promise<void>((done) => setTimeout(done, 1500));

export function Buttons() {
  const [count, setCount] = useState(0);
  // The flag drives `isLoading` and the returned function is the press handler, so one sample runs
  // through rest, busy and rest again.
  const [isSaving, save] = useBusy(async () => {
    await wait();
    // Adds to the count as it is by then, not as it was when the saving began. With 0 at the start
    // and three presses elsewhere during the wait, the result is 4, where `count + 1` would give
    // 1.
    setCount((old) => old + 1);
  });
  const press = () => setCount((old) => old + 1);
  // The test of the controls presses the first button named Save and looks for "Pressed 1 times".
  // The States group therefore has to stay first, and the wording as it is.
  return (
    <>
      <AtomText text={`Pressed ${count} times`} marginBottom={16} />
      <Group title="States">
        {Object.keys(buttonStates).map((state) => (
          <Sample key={state} of={state}>
            <AtomButton state={state as ButtonState} title="Save" onPress={press} />
          </Sample>
        ))}
      </Group>
      <Group title="Busy">
        {Object.keys(buttonStates).map((state) => (
          <Sample key={state} of={state}>
            <AtomButton state={state as ButtonState} title="Save" isLoading onPress={press} />
          </Sample>
        ))}
        <Sample of="busy while saving">
          <AtomButton state="primary" title="Save" isLoading={isSaving} onPress={save} />
        </Sample>
      </Group>
      <Group title="Content">
        <Sample of="icon and label">
          <AtomButton
            state="primary"
            title="Search to Add"
            iconName={<Search size={24} color={themeColors.light} />}
            onPress={press}
          />
        </Sample>
        <Sample of="icon only">
          <AtomButton
            aria-label="Add"
            state="outline"
            iconName={<Plus size={24} color={themeColors.primary} />}
            onPress={press}
          />
        </Sample>
        <Sample of="element at the right">
          <AtomButton
            state="outline"
            title="More"
            rightComponent={<Plus size={24} color={themeColors.primary} />}
            onPress={press}
          />
        </Sample>
        <Sample of="own colour">
          <AtomButton state="outline" title="Remove" color={themeColors.red} borderColor={themeColors.red} onPress={press} />
        </Sample>
        <Sample of="long label">
          <AtomButton state="primary" title={LONG_NAME} onPress={press} />
          <AtomButton state="smallOutline" title={LONG_NAME} marginTop={8} marginLeft={16} marginRight={16} onPress={press} />
        </Sample>
      </Group>
    </>
  );
}

import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { AccountSetting } from '@/api/settings';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomSlider } from './AtomSlider';

const { auto_lock_desktop, enable, disable } = ovStrings.more.accountSettings;

type Props = {
  settings: AccountSetting;
  /** With the minutes, or null when the application shall stay open. */
  onClose: (minutes: number | null) => void;
};

/** After how long without a touch the desktop application locks itself. Its choice counts when it closes. */
export function DrawerDesktopAppLock({ settings, onClose }: Props) {
  const seconds = settings.auto_lock_timer_in_seconds;
  const [isOn, setIsOn] = useState(Boolean(seconds));
  const [minutes, setMinutes] = useState(seconds ? seconds / 60 : 1);
  return (
    <MoleculeBottomDrawer
      isModalVisible
      modalTitle={auto_lock_desktop}
      disableTouchOutsideToClose
      onCloseModal={() => onClose(isOn ? minutes : null)}
    >
      <View role="radiogroup" aria-label={auto_lock_desktop}>
        <MoleculeCheckboxGroup
          isRadio
          inpLabel={disable}
          isChecked={!isOn}
          containerStyles={styles.row}
          onPress={() => onClose(null)}
        />
        <View style={styles.withMinutes}>
          <View style={styles.choice}>
            <MoleculeCheckboxGroup
              isRadio
              inpLabel={enable}
              isChecked={isOn}
              containerStyles={styles.row}
              onPress={() => setIsOn(true)}
            />
          </View>
          <AtomText text={`${minutes} mins of inactivity`} fontProperty={ROW_FONT} />
        </View>
      </View>
      <AtomSlider value={minutes} onValueChange={setMinutes} />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, alignItems: 'center', paddingHorizontal: 16 },
  withMinutes: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 16,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
  choice: { flex: 1 },
});

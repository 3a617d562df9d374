import { useState } from 'react';
import Monitor from 'lucide-react-native/icons/monitor';

import { getAccountSettings, updateAccountSettings, type AccountSetting } from '@/api/settings';
import { MoreRowSection } from '@/components/MoreRowSection';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { SettingAction } from '../SettingRow';
import { useInstantSaves } from '../useInstantSaves';
import { DrawerDesktopAppLock } from './DrawerDesktopAppLock';

const { desktop_app_lock: title, enabled, disabled } = ovStrings.more.accountSettings;
export const lockRow = { title, leftIcon: <Monitor size={24} color={themeColors.dark} /> };

/** Whether the desktop application locks itself. Each closing of its drawer saves, also while the last one still does. */
export function DesktopLockRow({ stored }: { stored: AccountSetting }) {
  const [isOpen, setIsOpen] = useState(false);
  const { ask, forget } = useNewestReply();
  const { shown, choose, confirm } = useInstantSaves<AccountSetting>({
    stored,
    save: (_changes, whole) => updateAccountSettings(whole),
    // The record is sent whole, and others change it, too.
    onSaved: () =>
      void ask(getAccountSettings(), ({ statusCode, data }) => {
        if (statusCode === 200 && data.setting) confirm(data.setting);
      }),
  });
  return (
    <>
      <MoreRowSection
        {...lockRow}
        rightIcon={
          <SettingAction
            title={title}
            value={shown.auto_lock_timer_in_seconds ? enabled : disabled}
            onPress={() => setIsOpen(true)}
          />
        }
      />
      {isOpen && (
        <DrawerDesktopAppLock
          settings={shown}
          onClose={(minutes) => {
            setIsOpen(false);
            forget();
            choose({ auto_lock_timer_in_seconds: minutes && minutes * 60 });
          }}
        />
      )}
    </>
  );
}

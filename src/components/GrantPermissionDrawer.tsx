/*
 * Tells the user that a permission was denied and offers the way to the settings. Whether it is
 * open is kept in the store, and both answers set that state to false.
 */
import { ovStrings } from '@/core/strings';
import { openSettingsPage } from '@/platform/settingsPage';
import { store } from '@/store';
import { setPermissionDrawerState } from '@/store/application';

import { AtomText } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';
import { questionDrawer, questionFont } from './MoleculeConfirmationDrawer';

/**
 * The values are the words shown in the sentence, and the prop's type is drawn from them, so a new
 * entry is accepted at once.
 */
export const PermissionType = { photos_and_videos: 'Photos and Videos' } as const;

type Props = DrawerProps & { permissionType: (typeof PermissionType)[keyof typeof PermissionType] };

/** After a refused permission the phone asks no more: this leads to its settings. */
export function GrantPermissionDrawer({ permissionType, ...drawer }: Props) {
  const close = () => {
    store.dispatch(setPermissionDrawerState(false));
  };
  // The drawer closes without waiting for the settings page, so it is not still open when the user
  // comes back.
  const openSettings = () => {
    void openSettingsPage();
    close();
  };
  return (
    <MoleculeBottomDrawer
      {...questionDrawer}
      modalTitle="Permission Denied"
      onCloseModal={close}
      {...drawer}
      footer={
        <DrawerAnswers
          left={{ title: 'Proceed', onPress: openSettings }}
          right={{ title: ovStrings.btn_cancel, onPress: close }}
        />
      }
    >
      <AtomText text={`Click Proceed to grant Permission to ${permissionType}`} fontProperty={questionFont} />
    </MoleculeBottomDrawer>
  );
}

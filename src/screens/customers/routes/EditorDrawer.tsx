/*
 * Frames an editor's fields in a drawer with a save button. The fields and their values belong to
 * the caller; this part knows only `save` and acts on its reply. Status 200 closes the drawer, and
 * another status shows the message and leaves it open for a new try.
 */
import type { ReactNode } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useBusy } from '@/core/hooks/useBusy';
import { useIsDrawn } from '@/core/hooks/useIsShown';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';

type Props = DrawerProps & { save: () => Promise<APIResponse<object>>; children: ReactNode };

/** A drawer that saves what it holds, and closes when that is done. */
export function EditorDrawer({ save, children, ...drawer }: Props) {
  const isDrawn = useIsDrawn();
  const [isSaving, run] = useBusy(async () => {
    const { statusCode, message } = await save();
    if (statusCode !== 200) return showFailure(message);
    // Asked after the wait, not before it, because the drawer can disappear while the request
    // runs, and then there is nothing left to close.
    if (isDrawn()) drawer.onCloseModal?.();
  });
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll>
      <DrawerForm action={ovStrings.btn_save} onPress={run} isLoading={isSaving}>
        {children}
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}

import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText, type FontProperty } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

type Props = DrawerProps & {
  confirmationDescription?: string;
  cancelText?: string;
  /** Where the left answer does more than close. */
  onCancel?: () => void;
  confirmationText?: string;
  /** Its owner closes the drawer when the deed is done. */
  onDelete?: () => void;
  /** The deed is being done. */
  isLoading?: boolean;
};

/** The look of a drawer that asks before something is done. */
export const questionDrawer = {
  headerStyles: { backgroundColor: themeColors.yellowDarkBackground },
  modalTitleFontProperty: { fontTheme: 'headline_3', customStyle: { fontFamily: themeFontFamily.medium } },
} satisfies Partial<DrawerProps>;

export const questionFont: FontProperty = {
  fontTheme: 'headline_3',
  customStyle: { fontFamily: themeFontFamily.regular, margin: 16, marginBottom: 24 },
};

/** "Are you sure?" */
export function MoleculeConfirmationDrawer(props: Props) {
  const { confirmationDescription, cancelText, onCancel, confirmationText, onDelete, isLoading, ...drawer } = props;
  return (
    <MoleculeBottomDrawer
      {...questionDrawer}
      {...drawer}
      modalTitle={drawer.modalTitle ?? ovStrings.parties.are_you_sure}
      footer={
        <DrawerAnswers
          left={{ title: cancelText ?? ovStrings.btn_cancel, onPress: onCancel ?? drawer.onCloseModal }}
          right={{ title: confirmationText ?? ovStrings.parties.yes_delete, onPress: onDelete, isLoading }}
        />
      }
    >
      <AtomText text={confirmationDescription} fontProperty={questionFont} />
    </MoleculeBottomDrawer>
  );
}

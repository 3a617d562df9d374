import type { ReactNode } from 'react';
import type { TextInputProps } from 'react-native';

import type { FontProperty, Margins } from '@/components/AtomText';

import type { FieldValue } from './requiredCheck';

/** Room below every field, in which an error finds its place. */
export const SPACE_BELOW_FIELD = 24;

export type FieldEvents = {
  /** At once with every change. */
  onChangeText?: (text: string) => void;
  /** Once per burst of typing, 400 ms after its last change, or when the field goes before that. */
  onTypeComplete?: (text: string) => void;
  onPress?: () => void;
  onFocus?: () => void;
  onBlur?: () => void;
  /** The keyboard's submit key. */
  onSubmit?: () => void;
};

export type FieldLook = Margins & {
  componentTitle?: string;
  componentTitleFontProperty?: FontProperty;
  labelIcon?: ReactNode;
  isRequired?: boolean;
  isOptional?: boolean;
  inpValue?: FieldValue;
  inpPlaceholder?: string;
  /** "numeric" unless told otherwise. */
  inpKeyboardType?: 'numeric' | 'default';
  maxCharacterCount?: number;
  minCharacterCount?: number;
  secureTextEntry?: boolean;
  isMultilineInput?: boolean;
  isCapitalizedInput?: boolean;
  isTitleCaseInput?: boolean;
  isAutoFocus?: boolean;
  isDisabled?: boolean;
  /** Despite its name the field then opens no keyboard: it is a button that looks like a field. */
  isKeyboardOpenOnClick?: boolean;
  componentType?: string;
  inputPrefix?: string;
  /** Shown after the value while the field rests; never part of what is typed. */
  inputSuffix?: string;
  rightIconSuffix?: ReactNode;
  inputColor?: string;
  inputBoxHeight?: number;
  componentRHS?: ReactNode;
  isRHSComponentPresent?: boolean;
  componentRHSType?: string;
  rightLabel?: string | number;
  rightLabelFontWeight?: string;
  rightLabelColor?: string;
  rightIcon?: ReactNode;
  isCorrect?: boolean;
  showErrorTooltip?: boolean;
  incorrectTooltip?: string;
  verifiedText?: string;
  componentDescription?: string;
  componentDescriptionFontProperty?: FontProperty;
  inputBackgroundColor?: string;
  inputBorderColor?: string;
  removeBottomBorderRadius?: boolean;
  /** What the phone or browser may fill in by itself ("tel", "one-time-code", ...). */
  autoComplete?: TextInputProps['autoComplete'];
  /** The submit key leads on to another field, so the keyboard stays. */
  hasNextField?: boolean;
};

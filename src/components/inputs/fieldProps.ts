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
  /**
   * "numeric" unless told otherwise: the field then takes a number and nothing else, without grouping commas and blanks.
   * Codes of digits are numbers, too, and keep their leading zeros.
   */
  inpKeyboardType?: 'numeric' | 'default';
  /** Of a number: how many digits may follow the point. 0 takes whole numbers only, without it any number is taken. */
  decimals?: number;
  /** Of a number: it can be below zero. */
  isSigned?: boolean;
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
  /** One that belongs to short values gets the size for which the field has room. */
  rightIcon?: ReactNode | ((size: number) => ReactNode);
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

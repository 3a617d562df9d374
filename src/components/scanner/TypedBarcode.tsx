/*
 * Shows a bottom sheet with one field for the code, a counter or spinner beside it and a warning
 * when the code is not valid. It holds no state: the text and the verdict come from the caller,
 * and each change goes back through onChange. In the scanner that leads to its type function,
 * which decides when a code is complete and sends it.
 */
import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';

import { AtomLoader } from '@/components/AtomLoader';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { KeyboardRoom } from '@/components/KeyboardRoom';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontSizes } from '@/core/theme';

/**
 * The length limits the field and feeds the counter, so ten typed digits show 10/13 by default. It
 * does not set when the scanner sends a code; that is fixed there at 10 and 13.
 */
type Props = {
  code: string;
  isValid: boolean;
  onChange: (code: string) => void;
  onSubmit?: () => void;
  /** Of the longest code. */
  length?: number;
  /** The code is being looked up. */
  isSearching?: boolean;
};

/** Offered when the camera finds nothing: the sheet in which the code is typed. */
export function TypedBarcode({ code, isValid, onChange, onSubmit, length = 13, isSearching }: Props) {
  // Read from the context directly because useSafeAreaInsets throws without a provider; here the
  // value is then null and parentTop stays undefined.
  const insets = useContext(SafeAreaInsetsContext);
  return (
    <KeyboardRoom parentTop={insets?.top} style={[StyleSheet.absoluteFill, styles.area]}>
      <View style={styles.sheet}>
        <AtomTextGroupInput
          componentTitle={ovStrings.stock.enter_barcode}
          componentTitleFontProperty={{ customStyle: { fontSize: themeFontSizes.medium } }}
          inpValue={code}
          maxCharacterCount={length}
          isAutoFocus
          isCorrect={isValid}
          onChangeText={onChange}
          onSubmit={onSubmit}
          hasNextField={onSubmit !== undefined}
          componentRHS={
            isSearching ? (
              <View style={styles.spinner}>
                <AtomLoader notFullScreen />
              </View>
            ) : (
              <AtomText
                text={`${code.length}/${length}`}
                marginRight={16}
                fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray3 } }}
              />
            )
          }
        />
        {!isValid && (
          <View style={styles.invalid}>
            <TriangleAlert size={16} color={themeColors.red} />
            <AtomText
              text={ovStrings.stock.invalid_barcode}
              fontProperty={{ customStyle: { fontSize: themeFontSizes.tiny, color: themeColors.red } }}
            />
          </View>
        )}
      </View>
    </KeyboardRoom>
  );
}

/**
 * The area covers the whole overlay but takes no touches itself, so a press above the sheet still
 * reaches the layers below.
 */
const styles = StyleSheet.create({
  area: { justifyContent: 'flex-end', pointerEvents: 'box-none' },
  sheet: {
    padding: 16,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: themeColors.light,
  },
  spinner: { marginRight: 16 },
  // In the room that the field keeps below its box, so that nothing moves.
  invalid: { position: 'absolute', left: 16, bottom: 14, flexDirection: 'row', alignItems: 'center', gap: 4 },
});

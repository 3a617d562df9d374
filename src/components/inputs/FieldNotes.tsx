import { StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';

import { AtomText, type FontProperty } from '@/components/AtomText';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import type { FieldLook } from './fieldProps';

const VERIFIED_FONT: FontProperty = {
  fontTheme: 'headline_5',
  customStyle: { color: themeColors.primary, fontSize: themeFontSizes.tiny, fontFamily: themeFontFamily.regular },
};

/** The lines below a field's box. */
export function FieldNotes({ verifiedText, componentDescription, componentDescriptionFontProperty }: FieldLook) {
  const font = componentDescriptionFontProperty;
  return (
    <>
      {verifiedText ? (
        <View style={styles.verified}>
          <CircleCheck size={16} color={themeColors.primary} />
          <AtomText text={verifiedText} fontProperty={VERIFIED_FONT} />
        </View>
      ) : null}
      {componentDescription ? (
        <AtomText
          text={componentDescription}
          marginTop={4}
          fontProperty={{
            fontTheme: font?.fontTheme ?? 'headline_4',
            customStyle: { fontSize: 12, lineHeight: 18, color: themeColors.gray4, ...font?.customStyle },
          }}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  verified: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 4 },
});

/*
 * Lays out the text components in groups, one per kind of use, with samples picked for their edge
 * cases: long names, a zero, brackets, repeated matches. The samples are fixed and nothing here
 * keeps state.
 */
import { View } from 'react-native';

import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPill } from '@/components/AtomPill';
import { AtomTabLabel } from '@/components/AtomTabLabel';
import { AtomText } from '@/components/AtomText';
import { ScrNoPermission } from '@/components/ScrNoPermission';
import { themeColors, themeFontThemes, type FontTheme } from '@/core/theme';

import { Group, LARGE_AMOUNT, LONG_NAME } from '../parts';

/**
 * Text colour travels in customStyle beside the font theme, while the pill's own colour is a
 * separate prop; both have to be given as a pair that can be read.
 */
const tag = (text: string, color: string, textColor: string) => (
  <AtomPill
    text={text}
    color={color}
    fontProperty={{ fontTheme: 'headline_5', customStyle: { color: textColor, fontFamily: 'Poppins_500Medium' } }}
  />
);

/**
 * Styles come from the keys of the theme, so a new font theme shows up without a change here; the
 * cast is needed because Object.keys returns plain strings. Underlined and Pressable stand in a
 * row so that they are as wide as their words, not stretched over the column. The number 0 is a
 * sample because a check for truth would drop it. AtomTabLabel is called as a function with
 * positional arguments, not as an element, so any hook in it would run as one of Texts.
 */
export const Texts = () => (
  <>
    <Group title="Styles" isWide>
      {Object.keys(themeFontThemes).map((name) => (
        <AtomText key={name} text={`${name} ${LARGE_AMOUNT}`} fontProperty={{ fontTheme: name as FontTheme }} />
      ))}
    </Group>
    <Group title="Forms" isWide>
      <AtomText text="Required" isRequired />
      <AtomText text="Valid" theme="valid" />
      <AtomText text="Invalid" theme="invalid" />
      <AtomText text="Disabled" theme="disabled" customStyles={{ color: themeColors.red }} />
      <AtomText text="Struck through" lineThrough />
      <View style={{ flexDirection: 'row' }}>
        <AtomText text="Underlined" underline />
      </View>
      <AtomText text={`${LONG_NAME}, ${LONG_NAME}`} ellipsis />
      <AtomText text={0} />
      <View style={{ flexDirection: 'row' }}>
        <AtomText text="Pressable" onPress={() => {}} fontProperty={{ customStyle: { color: themeColors.secondary } }} />
      </View>
    </Group>
    <Group title="Search matches" isWide>
      <AtomHighlightText text="Mivo 650mg Tablet" matchText="MIVO" fontProperty={{ fontTheme: 'headline_4' }} />
      <AtomHighlightText text="(Mivo) in brackets" matchText="mivo" />
      <AtomHighlightText text="Paracetamol and Paracetamol" matchText="ceta" textUnderLine />
    </Group>
    <Group title="Tags">
      <AtomPill text="Paid" />
      {tag('In Stock', themeColors.greenBg, themeColors.greenDark)}
      {tag('Stock Out', themeColors.redBgLight, themeColors.darkPink)}
      {tag('Not In Stock', themeColors.gray2, themeColors.gray4)}
      {tag('Unsaved Draft', themeColors.yellowLight, themeColors.darkBrown)}
      {tag('Credit', themeColors.blueAccentBgSec, themeColors.secondary)}
    </Group>
    <Group title="Nothing to show" isWide>
      <View style={{ height: 260 }}>
        <ScrNoPermission />
      </View>
    </Group>
    <Group title="Tab labels" isWide>
      {AtomTabLabel({ focused: true }, 'By Customer', undefined, 0, 1284)}
      {AtomTabLabel({ focused: false }, 'Sales by Date')}
    </Group>
  </>
);

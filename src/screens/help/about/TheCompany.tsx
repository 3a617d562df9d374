/*
 * Lays out the company panel as one scrolling page of titled sections. Fixed texts come from the
 * string table and the two arrays at the top, while pictures and figures come from the data passed
 * in. Each of those data fields may be absent: a picture is then left out, and a figure keeps its
 * caption without a number. The component holds no state and loads nothing, so it redraws purely
 * from its data.
 */
import type { ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import CloudRain from 'lucide-react-native/icons/cloud-rain';
import Feather from 'lucide-react-native/icons/feather';
import Sprout from 'lucide-react-native/icons/sprout';
import Star from 'lucide-react-native/icons/star';
import TreeDeciduous from 'lucide-react-native/icons/tree-deciduous';
import Zap from 'lucide-react-native/icons/zap';

import type { CompanyData } from '@/api/company';
import { company } from '@/api/config';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink } from '@/navigation/navigation';

/**
 * Read once when the module loads. The array below copies its strings at that same moment, so both
 * need the string table to be filled before this import runs.
 */
const { more } = ovStrings;

/**
 * Icon, title and description of each row. The title also serves as the React key, so two entries
 * must not share one.
 */
const values: [LucideIcon, string, string][] = [
  [Feather, more.simplicity, more.simplicity_desc],
  [Zap, more.agility, more.agility_desc],
  [Sprout, more.prosperity, more.prosperity_desc],
];

/** Invented, like everything about the company. */
const investors: [LucideIcon, string][] = [
  [TreeDeciduous, 'Banyan Seed Partners'],
  [CloudRain, 'Monsoon Ventures'],
];

/** Its texts are there without the back end; the figures are true or missing. */
export const TheCompany = ({ data }: { data: CompanyData }) => (
  <ScrollView contentContainerStyle={styles.page}>
    <Section title="Our Beginning">
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.pictures} style={styles.wide}>
        {data.our_beginning_images?.map(({ beginning_img_url }, index) => (
          <Image key={index} source={{ uri: beginning_img_url }} resizeMode="contain" alt="" style={styles.beginning} />
        ))}
      </ScrollView>
    </Section>
    <Section title="Our Story">
      <AtomText text={more.our_story} theme="headline_4" />
      <View style={styles.figures}>
        <Figure value={data.ov_business_count} suffix="+" caption="Businesses" />
        <Figure value={data.ov_district_count} suffix="+" caption="Districts" />
        <Figure value={data.ov_playstore_rating} caption="on Playstore" mark={<Star size={20} color={themeColors.secondary} />} />
      </View>
    </Section>
    <Section title={more.our_values}>
      {values.map(([Icon, title, description]) => (
        <View key={title} style={styles.value}>
          <View style={styles.tile}>
            <Icon size={40} strokeWidth={1.5} color={themeColors.secondary} />
          </View>
          <View style={styles.texts}>
            <AtomText text={title} fontProperty={ROW_FONT} />
            <AtomText text={description} theme="headline_4" customStyles={styles.muted} />
          </View>
        </View>
      ))}
      {data.our_values_img_url ? (
        <Image
          source={{ uri: data.our_values_img_url }}
          resizeMode="contain"
          alt=""
          style={[styles.wide, styles.valuesPicture]}
        />
      ) : null}
    </Section>
    <Section title="Our Mission">
      <AtomText text={more.our_mission_line_1} theme="headline_4" />
      <AtomText text={more.our_mission_line_2} theme="headline_4" />
    </Section>
    <Section title="Our Investors">
      <View style={styles.investors}>
        {investors.map(([Icon, name]) => (
          <View key={name} style={styles.investor}>
            <Icon size={32} strokeWidth={1.5} color={themeColors.secondary} />
            <AtomText text={name} fontProperty={ROW_FONT} textAlign="center" />
          </View>
        ))}
      </View>
    </Section>
    <View style={styles.footer}>
      <AtomText text="Reach out to us at" theme="headline_4" />
      <AtomText
        text={company.email}
        theme="headline_4"
        customStyles={styles.mail}
        onPress={() => navigateToDeepLink(`mailto:${company.email}`)}
      />
      <View style={styles.divider} />
      <AtomText text={`© ${company.name}. All rights reserved.`} theme="headline_5" customStyles={styles.muted} />
    </View>
  </ScrollView>
);

/**
 * Gives a block its heading and a side padding of 16. Children that should reach the screen edges
 * undo that padding with the wide style. Being a const, it may stand below the component that uses
 * it because it is first read at render time, after the whole module has run.
 */
const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <AtomText role="heading" text={title} theme="headline_3" />
    {children}
  </View>
);

/**
 * The value may be a number or ready text, and it is printed as it comes, without rounding or
 * grouping. The mark is drawn after the number and disappears together with it.
 */
type FigureProps = { value?: number | string; suffix?: string; caption: string; mark?: ReactNode };

/**
 * Tests for undefined and null rather than for falsiness, so a true zero is still shown. With the
 * suffix "+", 500 becomes "500+" and 0 becomes "0+"; a rating of 4.5 without a suffix stays "4.5"
 * and is followed by its star. Without a value the number row is empty, but its minimum height of
 * 30 keeps the caption level with its neighbours.
 */
const Figure = ({ value, suffix = '', caption, mark }: FigureProps) => (
  <View style={styles.figure}>
    <View style={styles.number}>
      {value === undefined || value === null ? null : (
        <>
          <AtomText text={`${value}${suffix}`} theme="headline_2" maxGrowth={1.2} />
          {mark}
        </>
      )}
    </View>
    <AtomText text={caption} theme="headline_5" customStyles={styles.muted} />
  </View>
);

/**
 * The margin of -16 in wide cancels the section's padding of 16, and pictures puts 16 back inside
 * the scrolled content: the first picture lines up with the text, yet the row can scroll out to
 * the edges. Change these numbers together. The values picture has no height of its own; it
 * follows from the ratio, so a width of 390 gives 130.
 */
const styles = StyleSheet.create({
  page: { gap: 24, paddingVertical: 16 },
  section: { gap: 12, paddingHorizontal: 16 },
  wide: { marginHorizontal: -16 },
  pictures: { gap: 12, paddingHorizontal: 16 },
  beginning: { width: 256, height: 160, borderRadius: 12, backgroundColor: themeColors.blueAccentBgSec },
  figures: { flexDirection: 'row', justifyContent: 'space-between', gap: 8 },
  figure: { flex: 1, alignItems: 'center' },
  number: { minHeight: 30, flexDirection: 'row', alignItems: 'center', gap: 4 },
  value: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tile: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  texts: { flex: 1, gap: 2 },
  muted: { color: themeColors.gray4 },
  valuesPicture: { aspectRatio: 3 },
  investors: { flexDirection: 'row', gap: 12 },
  investor: {
    flex: 1,
    alignItems: 'center',
    gap: 8,
    padding: 12,
    borderWidth: 1,
    borderColor: themeColors.gray2,
    borderRadius: 12,
  },
  footer: { alignItems: 'center', gap: 4, paddingHorizontal: 16 },
  mail: { minHeight: 32, justifyContent: 'center', color: themeColors.secondary },
  divider: {
    alignSelf: 'stretch',
    marginVertical: 8,
    borderTopWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.gray5,
  },
});

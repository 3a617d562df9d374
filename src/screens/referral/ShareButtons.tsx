/*
 * Draws a row of share targets from a fixed table and hands each press to onShare with the
 * referral key. Nothing waits for the share to finish, and a rejected one is swallowed, so the row
 * has no state of its own.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Ellipsis from 'lucide-react-native/icons/ellipsis';

import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { onShare } from '@/core/deviceServices';
import { themeColors } from '@/core/theme';

import { FacebookIcon, InstagramIcon } from './BrandIcons';

/**
 * The label serves as the React key too, so it must stay unique. The first argument of onShare
 * tells whether the entry names an app; More names none.
 */
const ways: { label: string; app: string; icon: ReactNode }[] = [
  { label: 'WhatsApp', app: 'whatsApp', icon: <WhatsAppIcon size={32} color={themeColors.secondary} /> },
  { label: 'Facebook', app: 'facebook', icon: <FacebookIcon /> },
  { label: 'Instagram', app: 'instagram', icon: <InstagramIcon /> },
  { label: 'More', app: '', icon: <Ellipsis size={32} color={themeColors.secondary} /> },
];

/** Where the invitation can be sent. That a share was cancelled or its application is missing is no news. */
export const ShareButtons = ({ referralKey }: { referralKey?: string }) => (
  <View style={styles.row}>
    {ways.map(({ label, app, icon }) => (
      <AtomPressable key={label} onPress={() => void onShare(app !== '', app, referralKey).catch(() => {})} style={styles.way}>
        {icon}
        <AtomText text={label} theme="headline_5" maxGrowth={1.2} />
      </AtomPressable>
    ))}
  </View>
);

/**
 * The fixed width keeps the icons evenly spaced although their labels differ in length.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 16 },
  way: { width: 72, alignItems: 'center', gap: 6, paddingVertical: 8, borderRadius: 8 },
});

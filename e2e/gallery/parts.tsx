/*
 * Gives the gallery's sections a common layout, with headings over groups and captions over single
 * samples, and long values for trying out narrow places.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { AtomText } from '@/components/AtomText';

export const LONG_NAME = 'Sri Venkateshwara Hospital And Research Trust';
export const LARGE_AMOUNT = '₹12,45,86,350.75';

/** Samples under one heading, two to a row unless `isWide`. */
export const Group = ({ title, isWide, children }: { title: string; isWide?: boolean; children: ReactNode }) => (
  <View style={{ marginBottom: 32 }}>
    <AtomText text={title} role="heading" marginBottom={12} theme="headline_3" />
    <View style={isWide ? { gap: 12 } : { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 12 }}>{children}</View>
  </View>
);

/**
 * Two bases of 45% and the gap fit in one row, while a third sample wraps. Growing lets a sample
 * left alone fill its row.
 */
export const Sample = ({ of, children }: { of: string; children: ReactNode }) => (
  <View style={{ flexGrow: 1, flexBasis: '45%' }}>
    <AtomText text={of} marginBottom={4} theme="headline_5" />
    {children}
  </View>
);

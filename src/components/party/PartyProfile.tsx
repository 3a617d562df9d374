import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import EllipsisVertical from 'lucide-react-native/icons/ellipsis-vertical';

import { isUnanswered } from '@/api/fetchAPI';
import { AtomButton, type AtomButtonProps } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { HeaderLink } from '@/components/bill/HeaderLink';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs, type Tab } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { themeColors } from '@/core/theme';
import { getInitialLetters } from '@/core/values';

import { PartyTile } from './PartyTile';

// Customers, distributors and whoever is paid by an expense share this folder: rows, the form of a saved record (`LoadedForm`),
// transactions, notes, statement, merging and deleting. `FirmParts` and `GstinField` enter a firm, `useGstinLookUp` asks the
// register for it.

type HeadProps = {
  name?: string | null;
  /** After the name: a verified mark for instance. */
  mark?: ReactNode;
  caption?: string;
  /** After the caption. */
  tag?: ReactNode;
  balance?: { text: string; color: string };
  link?: { icon: LucideIcon; text: string; onPress: () => void };
};

/** Who it is, and what stands open with him. */
export const PartyHead = ({ name, mark, caption, tag, balance, link }: HeadProps) => (
  <View style={styles.head}>
    <View style={styles.person}>
      <PartyTile initials={getInitialLetters(name) ?? ''} color={themeColors.sky} />
      <View style={styles.texts}>
        <View style={styles.name}>
          <AtomText role="heading" text={name} ellipsis theme="headline_3" customStyles={styles.shrinking} />
          {mark}
        </View>
        <View style={styles.name}>
          <AtomText text={caption} ellipsis theme="headline_5" customStyles={styles.shrinking} />
          {tag}
        </View>
      </View>
    </View>
    {balance || link ? (
      <View style={styles.account}>
        {balance ? (
          <View style={styles.balance}>
            <AtomText text="Balance: " theme="headline_4" customStyles={styles.muted} />
            <AtomText text={balance.text} theme="headline_3" customStyles={{ color: balance.color }} />
          </View>
        ) : null}
        {link ? (
          <AtomPressable onPress={link.onPress} style={styles.link}>
            <link.icon size={20} color={themeColors.secondary} />
            <AtomText text={link.text} fontProperty={ROW_FONT} customStyles={styles.linkText} />
          </AtomPressable>
        ) : null}
      </View>
    ) : null}
  </View>
);

type Props<Id> = {
  title: string;
  onOptions?: () => void;
  /** The party is being deleted: nothing may be begun with it. */
  isLoading?: boolean;
  /** A `PartyHead`; placeholders while there is none. */
  head?: ReactNode;
  /** Why nobody knows who it is. Without a connection the tabs wait for that, too: one press tries all of it again. */
  failure: string | undefined;
  onTryAgain: () => void;
  tabs: Tab<Id>[];
  selected: Id;
  onSelect: (id: Id) => void;
  renderTab: (id: Id) => ReactNode;
  /** What can be begun with the party; they give way to the keyboard. */
  buttons: AtomButtonProps[];
};

const isCutOff = (failure = '') => isUnanswered({ statusCode: 500, message: failure });

/** One customer or distributor: who it is, the transactions in tabs, and what comes next. */
export const PartyProfile = <Id extends string | number>(props: Props<Id>) => (
  <MoleculeScreen
    title={props.title}
    helpSection={false}
    rightComponent={props.onOptions && <HeaderLink icon={EllipsisVertical} text="Options" onPress={props.onOptions} />}
    isLoading={props.isLoading}
    bottomStrip={
      <View style={styles.buttons}>
        {props.buttons.map((button) => (
          <View key={button.title} style={styles.button}>
            <AtomButton {...button} />
          </View>
        ))}
      </View>
    }
  >
    {isCutOff(props.failure) ? (
      <MoleculeTryAgain message={props.failure} onTryAgain={props.onTryAgain} />
    ) : (
      <>
        <View style={props.head || props.failure ? null : styles.loading}>
          {props.failure ? (
            <MoleculeTryAgain message={props.failure} onTryAgain={props.onTryAgain} />
          ) : (
            (props.head ?? <AtomSkeletonLoader length={1} />)
          )}
        </View>
        <MoleculeTabs
          tabs={props.tabs}
          selected={props.selected}
          onSelect={props.onSelect}
          height={56}
          lineColor={themeColors.primary}
        />
        <MoleculeTabPanels ids={props.tabs.map(({ id }) => id)} selected={props.selected} onSelect={props.onSelect}>
          {props.renderTab}
        </MoleculeTabPanels>
      </>
    )}
  </MoleculeScreen>
);

const styles = StyleSheet.create({
  head: { minHeight: 110, gap: 8, paddingHorizontal: 16, paddingTop: 12, paddingBottom: 4 },
  loading: { height: 110, overflow: 'hidden' },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  account: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', columnGap: 12 },
  balance: { minHeight: 36, flexDirection: 'row', alignItems: 'center' },
  muted: { color: themeColors.gray4 },
  link: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: 8 },
  linkText: { color: themeColors.secondary },
  buttons: {
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  button: { flex: 1 },
});

import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, NOTE_FONT, ROW_FONT } from '@/components/AtomText';
import { PartyTile } from '@/components/party/PartyTile';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getInitialLetters, INR, readAmount, type Amount } from '@/core/values';
import { listRow } from './listRow';

type Props = {
  name?: string | null;
  /** In place of the name's first letters. */
  initials?: string;
  /** Pink, where customers stand beside distributors. */
  isOfDistributor?: boolean;
  /** Marked in the name. */
  matchText?: string;
  /** Behind the name. */
  mark?: ReactNode;
  /** Above 0 the party owes the business. */
  balance?: Amount | null;
  /** Below the name: each with its icon, from the top. Empty ones are left out. */
  facts: { icon?: LucideIcon; label?: string; text?: string | null | false }[];
  /** Below the balance, or alone. */
  identity?: string;
  /** Nothing follows from which a line would part it. */
  isLast?: boolean;
  onPress: () => void;
};

/** A customer or distributor with what is open between the two. */
export function PartyBalanceRow({ name, initials, matchText, mark, balance, facts, identity, isLast, ...props }: Props) {
  const amount = readAmount(balance ?? undefined);
  return (
    <AtomPressable onPress={props.onPress} style={[styles.row, isLast && styles.last]}>
      <PartyTile
        initials={initials ?? getInitialLetters(name) ?? ''}
        {...(props.isOfDistributor && { color: themeColors.pinkLightBackground, initialsColor: themeColors.pink })}
      />
      <View style={styles.rest}>
        <View style={styles.name}>
          {matchText ? (
            <AtomHighlightText
              text={name ?? ''}
              matchText={matchText}
              ellipsis
              fontProperty={ROW_FONT}
              customTextStyle={styles.shrinking}
            />
          ) : (
            <AtomText text={name} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
          )}
          {mark}
        </View>
        <View style={styles.columns}>
          <View style={styles.facts}>
            {facts.map(({ icon: Icon, label, text }, index) =>
              text ? (
                <View key={index} style={styles.fact}>
                  {Icon && <Icon size={12} color={themeColors.gray4} aria-label={label} />}
                  <AtomText text={text} ellipsis fontProperty={NOTE_FONT} customStyles={styles.shrinking} />
                </View>
              ) : null,
            )}
          </View>
          {(amount !== 0 || Boolean(identity)) && (
            <View style={styles.balance}>
              {amount !== 0 && (
                <>
                  <AtomText
                    text={INR(Math.abs(amount)) ?? '-'}
                    fontProperty={ROW_FONT}
                    customStyles={{ color: amount > 0 ? themeColors.greenDarkAccent : themeColors.red }}
                  />
                  <AtomText
                    text={amount > 0 ? ovStrings.parties.you_ll_receive : ovStrings.parties.you_ll_pay}
                    fontProperty={NOTE_FONT}
                  />
                </>
              )}
              <AtomText text={identity} ellipsis fontProperty={NOTE_FONT} />
            </View>
          )}
        </View>
      </View>
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  row: {
    ...listRow,
    minHeight: 90,
    flexDirection: 'row',
    gap: 12,
    paddingVertical: 8,
    backgroundColor: themeColors.light,
  },
  last: { borderBottomWidth: 0 },
  rest: { flex: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  columns: { flexDirection: 'row', gap: 12 },
  facts: { flex: 1 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinking: { flexShrink: 1 },
  // The amount is never cut; what stands beside it gives way.
  balance: { flexShrink: 0, maxWidth: '65%', alignItems: 'flex-end' },
});

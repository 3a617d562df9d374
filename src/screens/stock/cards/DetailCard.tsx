/*
 * Provides the common frame for the cards about a product, and the party block that many of them
 * put at its top. `DetailCard` stacks the head, an action line, two lines of paired texts, a row
 * of captioned figures and the children, leaving out the optional parts that were not given.
 * `CardParty` is passed in as the head by the caller; neither component keeps state or fetches
 * anything.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import Eye from 'lucide-react-native/icons/eye';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { PartyTile } from '@/components/party/PartyTile';
import { themeColors } from '@/core/theme';
import { getInitialLetters } from '@/core/values';

type PartyProps = {
  name?: string;
  /**
   * Changes the colours of the tile and nothing else.
   */
  isDistributor?: boolean;
  isVerified?: boolean;
  /**
   * An entry of `false`, `null` or `undefined` draws nothing, so callers can write `value && text`
   * in place. The text also serves as the React key, so two equal captions in one party would
   * clash.
   */
  captions?: (string | false | null | undefined)[];
};

/** With whom a product was traded. */
export const CardParty = ({ name, isDistributor, isVerified, captions = [] }: PartyProps) => (
  <View style={styles.party}>
    <PartyTile
      initials={getInitialLetters(name) ?? ''}
      color={isDistributor ? themeColors.regBgLightAlternate : themeColors.sky}
      initialsColor={isDistributor ? themeColors.pink : undefined}
    />
    <View style={styles.texts}>
      <View style={styles.name}>
        <AtomText text={name} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        {isVerified ? <BadgeCheck size={16} color={themeColors.green} role="img" aria-label="Verified" /> : null}
      </View>
      {captions.map((caption) => caption && <AtomText key={caption} text={caption} numberOfLines={2} theme="headline_5" />)}
    </View>
  </View>
);

type Props = {
  /**
   * Drawn as it is, inside the card's padding; a head that should reach the edges has to undo that
   * padding itself.
   */
  head?: ReactNode;
  /** Under the head: what the row is, or when it was. */
  action?: ReactNode;
  /** "View Now" */
  onView?: () => void;
  /** What "View Now" opens, for a screen reader. */
  viewed?: string | null;
  /** Two texts on the left, two on the right, the upper ones in semi-bold. */
  left?: [ReactNode, string];
  /**
   * Read only when `left` is given, since both share the same two lines. Either of its texts may
   * be undefined.
   */
  right?: [ReactNode, string];
  /**
   * The one required part: the figures and the rule above them are drawn even when everything else
   * is left out.
   */
  columns: { caption: string; value?: string; color?: string }[];
  children?: ReactNode;
};

/**
 * Wraps a plain string in the semi-bold row font and lets other nodes through untouched, which is
 * how a quantity component can stand where a text usually does. `undefined` also comes back
 * unchanged; on the left the caller then puts an empty `View`, because `space-between` would
 * otherwise move the right text to the left edge.
 */
const upper = (text: ReactNode) =>
  typeof text === 'string' ? <AtomText text={text} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} /> : text;

/** One entry in the lists of everything about a product. */
export const DetailCard = ({ head, action, onView, viewed, left, right, columns, children }: Props) => (
  <View style={styles.card}>
    {head}
    {action || onView ? (
      <View style={styles.line}>
        {typeof action === 'string' ? <AtomText text={action} theme="headline_5" /> : (action ?? <View />)}
        {onView && (
          <AtomPressable aria-label={`View Now ${viewed ?? ''}`.trim()} onPress={onView} style={styles.link}>
            <Eye size={16} color={themeColors.secondary} />
            <AtomText text="View Now" theme="link" fontProperty={ROW_FONT} />
          </AtomPressable>
        )}
      </View>
    ) : null}
    {left && (
      <>
        <View style={styles.line}>
          {upper(left[0]) ?? <View />}
          {upper(right?.[0])}
        </View>
        <View style={styles.line}>
          <AtomText text={left[1]} theme="headline_5" />
          <AtomText text={right?.[1]} theme="headline_5" />
        </View>
      </>
    )}
    <View style={styles.figures}>
      <CaptionColumns columns={columns} />
    </View>
    {children}
  </View>
);

/**
 * `line` serves the action line and both text lines, and relies on having two children to keep
 * them at opposite ends. `shrinking` lets a long text give way with an ellipsis instead of pushing
 * its neighbour out.
 */
const styles = StyleSheet.create({
  card: {
    gap: 2,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 8,
    borderBottomColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  party: { flexDirection: 'row', gap: 12, marginBottom: 6 },
  texts: { flex: 1, justifyContent: 'center' },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinking: { flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  link: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: 6 },
  figures: { marginTop: 8, paddingTop: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});

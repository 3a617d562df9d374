/*
 * Draws the title bar and decides where its arrow and its help link lead. The arrow first undoes a
 * quick action if one opened the screen, and otherwise calls the screen's own handler or goes one
 * step back. Help opens a support chat for people who are signed out and the help search in the
 * More tab for those signed in. The video button appears only when the store has a video for the
 * given page name.
 */
import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import CirclePlay from 'lucide-react-native/icons/circle-play';

import { goBack, navigateToStackThenPage, quickActionBackNavigationSuper, tabInFront } from '@/navigation/navigation';
import { TapsightLogo } from '@/components/art/TapsightLogo';
import { ovStrings } from '@/core/strings';
import { HEADER_GROWTH } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openSupportChat } from '@/core/whatsApp';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';
import { DrawerVideo } from './DrawerVideo';

/** The screens that have a help video. */
export const EHeaderPageName = {
  view_sales: 'view_sales',
  view_purchase: 'view_purchase',
  view_cash_and_bank: 'view_cash_and_bank',
  import_csv: 'import_csv',
  bill_scan_pdf: 'bill_scan_pdf',
} as const;

export type AppHeaderProps = {
  title?: string;
  /**
   * Replaces the plain step back. Unless `answersArrow` is set, a quick action still goes before
   * it.
   */
  onBackPress?: () => void;
  /** The arrow leads nowhere but to `onBackPress`, also where a quick action opened the screen. */
  answersArrow?: boolean;
  /**
   * The title then takes over the left margin that the arrow would have given.
   */
  noBackIcon?: boolean;
  theme?: keyof typeof themes;
  customStyle?: StyleProp<TextStyle>;
  bottomLine?: boolean;
  /** On unless switched off; `rightComponent` shows only without it. */
  helpSection?: boolean;
  /**
   * Goes to the support chat as it stands, so spaces are written as %20, as in the default text.
   * It has no effect for people who are signed in.
   */
  helpText?: string;
  /**
   * Makes help start a fresh stack in the More tab and tells the search which screen asked.
   */
  fromScreen?: RouteName;
  page_name?: keyof typeof EHeaderPageName;
  watch_video_title?: string;
  rightComponent?: ReactNode;
};

const semiBold: FontProperty = { customStyle: { fontFamily: themeFontFamily.semi_bold } };
const linkStyle: TextStyle = { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold };

/**
 * `mark` colours the arrow and the logo. Without `ground` the bar has no background of its own.
 */
type Theme = { ground?: string; title: FontProperty; mark: string };

/**
 * Checked with satisfies and not annotated, so the exact keys remain and the `theme` property
 * accepts only these names.
 */
const themes = {
  default: { title: semiBold, mark: themeColors.dark },
  Primary: {
    ground: themeColors.light,
    title: { fontTheme: 'headline_3', customStyle: { color: themeColors.fullBlack } },
    mark: themeColors.dark,
  },
  PrimaryWhite: {
    ground: themeColors.fullBlack,
    title: { customStyle: { ...semiBold.customStyle, color: themeColors.light } },
    mark: themeColors.light,
  },
  PrimaryAccent: { ground: themeColors.primaryAccent, title: semiBold, mark: themeColors.dark },
  PrimaryBgScan: {
    ground: themeColors.bg_scan,
    title: { customStyle: { ...semiBold.customStyle, color: themeColors.light } },
    mark: themeColors.light,
  },
} satisfies Record<string, Theme>;

/**
 * There are three ways: a chat when signed out, a fresh help stack when the screen gave its name,
 * and otherwise a help page laid on top of what the More tab already holds.
 */
function openHelp(isSignedIn: boolean, helpText: string, fromScreen: RouteName | undefined) {
  if (!isSignedIn) {
    openSupportChat(helpText);
  } else if (fromScreen) {
    // With true the search replaces the stack of the More tab, so no earlier screen remains below
    // it.
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrHelpAndSupportSearch, true, { fromScreen });
  } else {
    // A half-typed form may wait in that tab: the way back leads to it, and not to the More menu.
    const fromTab = tabInFront();
    // From SalesStack this gives { fromTab: 'SalesStack' }. Within the More tab nothing is passed,
    // because the previous screen already lies below in the same stack.
    const way = fromTab === RootStack.MoreStack ? {} : { fromTab };
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrHelpAndSupportSearch, false, way);
  }
}

/** The title bar of nearly every screen, with the way back, the way to help and the screen's help video. */
export function AppHeader(props: AppHeaderProps) {
  const { title, onBackPress, helpSection = true, page_name } = props;
  const isSignedIn = useAppSelector((state) => state.device.logged_in);
  // Stays undefined without a page name or before the video ids are loaded, and the button is then
  // left out.
  const videoId = useAppSelector((state) => page_name && state.home.yt_video_ids?.[page_name]);
  const [isVideoOpen, setIsVideoOpen] = useState(false);
  // The annotation widens the entry to Theme. The default entry has no `ground`, so it could not
  // be read from the exact types.
  const theme: Theme = themes[props.theme ?? 'default'];

  // The function given here runs only when there is no quick action to undo. It returns true to
  // say that the press has been dealt with.
  const stepBack = quickActionBackNavigationSuper(() => {
    if (onBackPress) onBackPress();
    else goBack();
    return true;
  });

  return (
    <View style={[{ backgroundColor: theme.ground }, props.bottomLine && styles.line]}>
      <View style={styles.row}>
        {!props.noBackIcon && (
          <AtomPressable aria-label="Back" onPress={props.answersArrow ? onBackPress : stepBack} style={styles.back}>
            <ArrowLeft size={24} color={theme.mark} />
          </AtomPressable>
        )}
        <View style={[styles.title, props.noBackIcon && styles.firstTitle]}>
          {title === 'Billing via Tapsight' ? (
            <TapsightLogo color={theme.mark} />
          ) : (
            <AtomText
              role="heading"
              text={title}
              fontProperty={theme.title}
              customStyles={[styles.titleText, props.customStyle]}
              numberOfLines={2}
              maxGrowth={HEADER_GROWTH}
            />
          )}
        </View>
        {helpSection && (
          <AtomText
            text={ovStrings.need_help}
            maxGrowth={HEADER_GROWTH}
            fontProperty={{ customStyle: linkStyle }}
            onPress={() => openHelp(Boolean(isSignedIn), props.helpText || 'I%20Need%20Some%20Help', props.fromScreen)}
          />
        )}
        {videoId ? (
          <AtomPressable onPress={() => setIsVideoOpen(true)} style={styles.video}>
            <CirclePlay size={20} color={themeColors.secondary} />
            <AtomText
              text={ovStrings.watch_video}
              maxGrowth={HEADER_GROWTH}
              marginTop={1}
              fontProperty={{ customStyle: linkStyle }}
            />
          </AtomPressable>
        ) : null}
        {!helpSection && props.rightComponent}
      </View>
      <DrawerVideo
        isModalVisible={isVideoOpen}
        onCloseModal={() => setIsVideoOpen(false)}
        header={props.watch_video_title ?? ''}
        youtube_video_id={videoId}
      />
    </View>
  );
}

/**
 * The row has a minimum height and not a fixed one, so a title of two lines or larger text can
 * make it grow.
 */
const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 14, paddingRight: 16 },
  line: { borderBottomWidth: 1, borderBottomColor: themeColors.gray5 },
  back: { marginLeft: 16, marginRight: 2 },
  title: { flex: 1 },
  // Two lines do not touch the edges.
  titleText: { lineHeight: 20 },
  firstTitle: { marginLeft: 16 },
  video: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});

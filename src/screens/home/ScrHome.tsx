/*
 * Puts the home screen together and starts the background work of each visit. One focus flag, true
 * when the screen is in front and the day is known, is handed down, and most sections load their
 * data when it turns true. The upper sections are drawn at once, the long rest shortly after. A
 * component that draws nothing sends the requests that belong to no section: notices, business and
 * user details, device sync, the landing event and account settings.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';

import { getPopUpNotice, reportNotice } from '@/api/notices';
import { getAccountSettings } from '@/api/settings';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useCollapseOnScroll } from '@/core/hooks/useCollapseOnScroll';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useForegroundDay } from '@/core/hooks/useToday';
import { sync_device_node, trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { fetchBusinessAndUserDetails } from '@/core/session';
import { textGrowth } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';
import { openRoute, routeInFront } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { store } from '@/store';
import { updateBusiness } from '@/store/business';

import { DataMetricsComponent } from './DataMetricsComponent';
import { GrantContactPermissionDrawer } from './GrantContactPermissionDrawer';
import { HomeCompanyInfo } from './HomeCompanyInfo';
import { HomeDashboardCarousel } from './HomeDashboardCarousel';
import { HomeHeader } from './HomeHeader';
import { HomePharmacyTriviaCarousel } from './HomePharmacyTriviaCarousel';
import { HomePopularBrands } from './brands/HomePopularBrands';
import { HomeQuestionsBanner } from './HomeQuestionsBanner';
import { HomeTopCreditors, HomeTopDebitors } from './HomeTopDues';
import { HomeYoutubeVideos } from './HomeYoutubeVideos';
import { inTurn } from './inTurn';
import { NewsArticlesComponent } from './NewsArticlesComponent';
import { raisePaymentRequest } from './notices/followNotice';
import { HomeExpiringProducts, HomeFastMovingProducts } from './ProductStrips';
import { QuickActionsComponent } from './QuickActionsComponent';
import { SearchAnythingComponent } from './search/SearchAnythingComponent';
import { FirstSteps } from './setUp/FirstSteps';
import { DrawerHardSoftRefresh } from './update/DrawerHardSoftRefresh';
import { HomeAppUpdateBanner } from './update/HomeAppUpdateBanner';

/**
 * The store is read at the press and not at rendering, so a tutorial visited meanwhile counts at
 * once.
 */
const openScanner = () =>
  openRoute(
    store.getState().application.quickTutorialVisited ? HomeScreens.ScrScanBarcodeScanText : HomeScreens.ScrTapsightTutorial,
  );

/** A request of a card terminal comes up by itself; any other notice waits in the inbox. */
async function getPopUpNotifications() {
  const { data, statusCode } = await getPopUpNotice();
  const notice = data.popup_notification;
  // Over a bill that was begun meanwhile it would only be in the way; it comes again with the next look at home.
  const isInFront = routeInFront()?.name === HomeScreens.ScrHome;
  if (statusCode !== 200 || !notice?.press_action_url || !isInFront) return;
  // Not awaited: the payment request comes up without waiting for the report. A notice dropped by
  // the check above is not reported.
  void reportNotice(notice.user_notification_id, false);
  raisePaymentRequest(notice.press_action_url);
}

async function refreshAccountSettings(tellFailure: (message: string) => void) {
  // Remembered before the wait, to be compared with the business that is open once the reply has
  // come.
  const { business_id } = store.getState().business.business;
  const reply = await inTurn(getAccountSettings);
  // Read anew after the wait, because the update below spreads the whole business state. With a
  // copy from before the request it would undo whatever changed in the meantime.
  const { business } = store.getState();
  // Another one may have been opened meanwhile.
  if (!reply || business.business.business_id !== business_id) return;
  const { statusCode, data, message } = reply;
  // The settings are replaced as a whole, not merged; a reply without any leaves an empty object.
  if (statusCode === 200) store.dispatch(updateBusiness({ ...business, business_settings: data.setting ?? {} }));
  else tellFailure(message);
}

/** Stands last: nothing on the screen waits for these. */
function LandingReports({ isFocused }: { isFocused: boolean }) {
  const showOwnFailure = useOwnFailure();
  // Lets the effect use the newest failure handler without depending on it; otherwise a new
  // handler could send all the reports again.
  const readAccountSettings = useEffectEvent(() => void refreshAccountSettings(showOwnFailure));
  useEffect(() => {
    // Everything in this effect needs focus except the device sync, which also goes out when focus
    // is lost and after a mount without it. Coming back from another page counts as a new landing,
    // so the event is tracked again.
    if (isFocused) {
      void inTurn(getPopUpNotifications);
      void inTurn(() => fetchBusinessAndUserDetails());
    }
    void inTurn(sync_device_node);
    if (!isFocused) return;
    void inTurn(() => trackMarketingEvent(MarketingEvent.Dashboard_Landed));
    readAccountSettings();
  }, [isFocused]);
  return null;
}

/** What nobody sees at first. */
const SectionsBelow = ({ isFocused }: { isFocused: boolean }) => (
  <>
    <HomeFastMovingProducts isFocused={isFocused} />
    <HomeQuestionsBanner />
    <HomePopularBrands />
    <HomePharmacyTriviaCarousel isFocused={isFocused} />
    <HomeExpiringProducts isFocused={isFocused} />
    <HomeTopCreditors isFocused={isFocused} />
    <HomeTopDebitors isFocused={isFocused} />
    <HomeYoutubeVideos isFocused={isFocused} />
    <NewsArticlesComponent />
    <HomeCompanyInfo />
  </>
);

/** The day at a glance, and one press to each frequent job. */
export function ScrHome() {
  const day = useForegroundDay();
  // While the day is undefined the sections are told that they have no focus, so their loading
  // waits; once it is known, that works like a new visit. The hook has to stay on the left of the
  // &&: on the right it would be skipped while the other side is false, and React needs the same
  // hooks at each render.
  const isFocused = useScreenFocus() && day !== undefined;
  const { isCollapsed, onScroll } = useCollapseOnScroll();
  // Turns true once and stays so. The sections below mount 50 ms after the first screen, and those
  // that load on focus then ask from their first effect.
  const [isPainted, setIsPainted] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsPainted(true), 50);
    // Cancels the timer if the screen goes away within the 50 ms.
    return () => clearTimeout(timer);
  }, []);
  // The scanner button is 48 wide when collapsed, a square with its height. Open, it grows with
  // the text size: a textGrowth of 1.5 makes it 198 instead of 132.
  return (
    <MoleculeScreen noHeader contentStyle={styles.canvas}>
      <HomeHeader isFocused={isFocused} />
      <MoleculeCollapseButton
        ButtonImage={<ScanBarcode size={24} color={themeColors.light} />}
        button_text="Tapsight"
        is_collapsed={isCollapsed}
        onPress={openScanner}
        button_styles={[styles.scanner, { width: isCollapsed ? 48 : 132 * textGrowth }]}
      />
      <ScrollView onScroll={onScroll} scrollEventThrottle={50} contentContainerStyle={styles.sections}>
        <HomeAppUpdateBanner />
        <HomeDashboardCarousel isFocused={isFocused} />
        <DataMetricsComponent isFocused={isFocused} day={day} />
        <SearchAnythingComponent isFocused={isFocused} />
        <FirstSteps isFocused={isFocused} />
        <QuickActionsComponent isFocused={isFocused} />
        {isPainted && <SectionsBelow isFocused={isFocused} />}
        <View style={styles.end} />
      </ScrollView>
      <LandingReports isFocused={isFocused} />
      <DrawerHardSoftRefresh isFocused={isFocused} />
      <GrantContactPermissionDrawer isFocused={isFocused} />
    </MoleculeScreen>
  );
}

/**
 * The gap of 12 also applies to the sections inside the fragment, while one that renders null
 * takes no space and no gap. The end piece counts as a section too, so 12 + 76 = 88 stay free
 * below the last one.
 */
const styles = StyleSheet.create({
  canvas: { backgroundColor: themeColors.grayBackground },
  sections: { gap: 12, paddingTop: 12 },
  scanner: { minHeight: 48, height: 48, paddingHorizontal: 0, borderRadius: 12 },
  end: { height: 76 },
});

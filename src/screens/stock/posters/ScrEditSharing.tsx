/*
 * Shows the poster of the chosen template and product, and turns it into a picture to download or
 * share. The poster component hands its page up as HTML, which is kept in a ref; a press sends
 * that page to `drawPage` and passes the base64 picture on. Template and product live in the
 * store, so new colours go there first, the poster is built again and a new page comes up. Both
 * ways out check the permission before anything is drawn.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { drawPage } from '@/api/promotion';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { BillRowSection } from '@/components/BillRowSection';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { checkPermission } from '@/core/deviceServices';
import { numberings, useDownload } from '@/core/downloads';
import { useBusy } from '@/core/hooks/useBusy';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { RootStack, StockScreens, UniversalSearchScreens } from '@/navigation/routes';
import { openShareSheet } from '@/platform/share';
import { store, useAppSelector } from '@/store';
import { setPermissionDrawerState } from '@/store/application';
import { selectPromoTemplate } from '@/store/template';

import { DrawerChangeColor } from './DrawerChangeColor';
import { fullSizePage, primaryColorRawList, secondaryColorRawList } from './posterPage';
import { StockPromotionalTemplate } from './StockPromotionalTemplate';

/**
 * Without the permission it raises a flag in the store, which opens the permission drawer at the
 * end of this screen, and answers false. The caller then stops, and nothing takes the press up
 * again: the user has to repeat it.
 */
async function mayKeepPictures() {
  const { status } = await checkPermission();
  if (status !== 'granted') store.dispatch(setPermissionDrawerState(true));
  return status === 'granted';
}

/** The poster being made: its colours, its content, and the ways out to customers. */
export function ScrEditSharing() {
  const { selectedTemplate: template, selectedMedicine: product } = useAppSelector((state) => state.template);
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  const [isColoring, setIsColoring] = useState(false);
  // A ref, because a new page needs no render here and the handlers must read the latest one at
  // the press. It is empty until the poster's first effect fills it, right after mounting.
  const page = useRef('');
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_SelectPromotionTemplates_Landed), []);
  // The search that led here returns here: with it below, the phone's back key would go to and fro between the two.
  useEffect(() => forgetScreens(RootStack.StockStack, [UniversalSearchScreens.ScrSearchProduct]), []);

  const saveDownload = useDownload();
  // The page in the ref is the small preview with round corners, so it goes through `fullSizePage`
  // before it is drawn.
  const [isDownloading, download] = useBusy(async () => {
    if (!(await mayKeepPictures())) return;
    const { picture, message } = await drawPage(fullSizePage(page.current));
    void trackMarketingEvent(MarketingEvent.Stock_SelectPromotionTemplates_Downloaded);
    if (!picture) return showFailure(message);
    // From 0 to 99999: a random 0.5 gives `snapshot50000`. Nothing checks whether a number was
    // used before.
    const number = Math.floor(Math.random() * 100_000);
    await saveDownload({
      name: `snapshot${number}`,
      kind: 'png',
      base64: picture,
      numbering: numberings.replace,
      title: `Snapshot${number}`,
    });
  });

  // A browser shares only right after a press. What was drawn for an earlier one is then at hand.
  const drawn = useRef({ page: '', picture: '' });
  const [isSharing, share] = useBusy(async () => {
    if (!(await mayKeepPictures())) return;
    // Taken before the wait, since the page can change while it is being drawn and the picture
    // must be stored with the page it shows. A second press with the same page skips the drawing
    // and its event. After a change of colour the two texts differ, and the picture is drawn
    // again.
    const shared = page.current;
    if (drawn.current.page !== shared) {
      const { picture, message } = await drawPage(shared);
      void trackMarketingEvent(MarketingEvent.Stock_SelectPromotionTemplates_Shared);
      if (!picture) return showFailure(message);
      drawn.current = { page: shared, picture };
    }
    try {
      // The picture comes as bare base64, so the prefix makes it a data URL.
      await openShareSheet({ message: 'Please share it ', picture: `data:image/png;base64,${drawn.current.picture}` });
    } catch (error) {
      // Anything else is a user who thought better of it.
      if ((error as Error).name === 'NotAllowedError') showFailure('The picture is ready. Please press Share again');
    }
  });

  // These are the fallbacks `posterPage` uses, so the swatches match the poster when the template
  // has no colours. With `||` an empty text falls back too.
  const swatches = [template.primary_color || primaryColorRawList[0], template.secondary_color || secondaryColorRawList[0]];
  return (
    <>
      <MoleculeScreen
        title={ovStrings.stock.edit_template}
        helpSection={false}
        onBackPress={() => openRoute(StockScreens.ScrPromoteOnSocialMedia)}
        bottomBar={
          <ButtonPair
            left={
              <AtomButton
                state="outline"
                title={ovStrings.stock.download}
                isLoading={isDownloading || isSharing}
                onPress={download}
              />
            }
            right={<AtomButton state="primary" title={ovStrings.stock.share} onPress={share} />}
          />
        }
      >
        <ScrollView>
          <StockPromotionalTemplate
            template={template}
            template_medicine={product}
            on_html_update={(html) => {
              page.current = html;
            }}
          />
          <BillRowSection
            title={ovStrings.stock.change_color}
            rightIcon={
              <View style={styles.colors}>
                {swatches.map((color, index) => (
                  <View key={index} style={[styles.swatch, { backgroundColor: color }]} />
                ))}
                <RowArrow />
              </View>
            }
            onPress={() => setIsColoring(true)}
          />
          <BillRowSection
            title={ovStrings.stock.update_content}
            rightIcon={<RowArrow />}
            onPress={() => openRoute(StockScreens.ScrUpdateContent)}
          />
        </ScrollView>
      </MoleculeScreen>
      <DrawerChangeColor
        visible={isColoring}
        onClose={() => setIsColoring(false)}
        onUpdate={(primary_color, secondary_color) => {
          setIsColoring(false);
          // The whole template is dispatched, so the spread is needed to keep its drawing,
          // discount and texts.
          store.dispatch(selectPromoTemplate({ ...template, primary_color, secondary_color }));
        }}
      />
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission} />
    </>
  );
}

const styles = StyleSheet.create({
  colors: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  swatch: { width: 24, height: 24, borderRadius: 6 },
});

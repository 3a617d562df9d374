/*
 * Leads a bill from its pages to the lines of a purchase in three steps: handing in pictures or a
 * PDF, verifying the mapping of its products, and checking the batch details. A new reading first
 * clears the old state through onStart, then passes its products to the mapping through onRead.
 * Finish Mapping turns the kept rows into lines and starts the batch check with both; the accepted
 * products are then written together with the heading of the invoice. Mapping and check live
 * beside the step number, not inside a step, so going back finds them as they were left.
 */
import { startTransition, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BillScanPicture } from '@/components/art/BillScanPicture';
import { OpenBill } from '@/components/bill/OpenBill';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { LongWaitNote } from '@/components/LongWaitNote';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { PurchaseWay } from '@/core/purchases/openPurchase';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens, RootStack } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { store, useAppSelector } from '@/store';
import { updateAddBatchState } from '@/store/addBatchModes';

import { HelpVideoLink } from './HelpVideoLink';
import { ImportHead } from './ImportHead';
import { MappingList } from './MappingList';
import { ScrBillScanPdfUploadAddBatch } from './ScrBillScanPdfUploadAddBatch';
import { useBatchCheck } from './useBatchCheck';
import { useBillReading } from './useBillReading';
import { useMapping } from './useMapping';
import { usePurchaseLines, writePurchase } from './usePurchaseLines';

type Props = { route: { params?: ParamsByRoute['ScrPurchaseBillScanPdfUpload'] } };

/**
 * Also the number of the last step: the batch check opens on setStep(STEPS) and is drawn while
 * step equals it.
 */
const STEPS = 3;

/** Turns a distributor's bill, photographed or as a PDF, into the purchase being entered. */
export function ScrPurchaseBillScanPdfUpload(props: Props) {
  return (
    <OpenBill kind="purchase">
      <BillImport {...props} />
    </OpenBill>
  );
}

function BillImport({ route }: Props) {
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  // A link names none.
  const [uploadType, setUploadType] = useState(route.params?.uploadType ?? PurchaseWay.picture);
  // Runs from 1 to STEPS. Reading a new bill puts it back to 1.
  const [step, setStep] = useState(1);
  const [isLeaving, setIsLeaving] = useState(false);
  const mapping = useMapping();
  const check = useBatchCheck();
  const reading = useBillReading({
    // The next bill must not show the products of the one before, whatever fails.
    onStart: () => {
      mapping.clear();
      check.clear();
      setStep(1);
    },
    onRead: (products) => {
      // The step changes before the mappings have arrived; while mapping.isLoading holds, the
      // waiting picture stands in for the list.
      setStep(2);
      mapping.loadFuzzyMappings(products);
    },
  });
  const { invoice } = reading;
  const [isMakingLines, makeLines] = usePurchaseLines(step === 2);

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_ScanDocument_Landed), []);
  const isFocused = useScreenFocus();
  // Runs again whenever the focus returns, not just on mounting, so the stack is named anew after
  // a visit to another screen.
  useEffect(() => {
    if (isFocused) store.dispatch(updateAddBatchState({ currentStack: RootStack.PurchaseStack }));
  }, [isFocused]);

  useReturnedParams(route.params, ({ uploadType: chosen, productDetail, selected_images }) => {
    if (chosen) setUploadType(chosen);
    // Choosing PDF goes straight on to the file picker, while choosing pictures only changes the
    // buttons at the bottom.
    if (chosen === PurchaseWay.pdf) void reading.pickPdf();
    if (productDetail) mapping.onProductCreated(productDetail);
    // Each collected page needs a prefix that ends in a comma: "data:image/jpeg;base64,AAAA" is
    // split into two parts and only "AAAA" is read. The order of the pages is kept.
    if (selected_images) reading.readPages(selected_images.map(({ record_image_base64 }) => record_image_base64.split(',')[1]));
  });

  // Only the step number changes here. From step 3 the mapping reappears with its rows, and what
  // was checked is still held; from step 2 the old rows stay until the next reading clears them.
  const goBackOneStep = () => {
    setIsLeaving(false);
    setStep(step - 1);
  };
  const stepBack = useBackStep(() => {
    // Whoever waits for the reading of a bill and goes wants it no more.
    reading.forget();
    // At step 1 there is nothing to lose, so false leaves the way back to the caller. From step 2
    // on, true keeps the screen open and the drawer asks first, so goBackOneStep does not get
    // below 1.
    if (step === 1) return false;
    setIsLeaving(true);
    return true;
  });

  // Reading and mapping follow each other as one wait for the user: header, buttons and the first
  // two steps stay hidden until both are done.
  const isLoading = reading.isReading || mapping.isLoading;
  // Looked up by uploadType at step 1; a type without an entry gives undefined and so no buttons.
  const uploads: Record<string, React.ReactElement | undefined> = {
    [PurchaseWay.picture]: (
      <DrawerAnswers
        left={{ title: 'Scan via Camera', onPress: reading.scan, state: 'primary' }}
        right={{ title: 'Upload via Gallery', onPress: () => void reading.pickPictures(), state: 'outline' }}
      />
    ),
    [PurchaseWay.pdf]: <DrawerAnswers right={{ title: 'Attach a PDF File', onPress: () => void reading.pickPdf() }} />,
  };

  return (
    <MoleculeScreen
      title={ovStrings.parties.add_purchase}
      noHeader={isLoading}
      helpSection={false}
      page_name="bill_scan_pdf"
      watch_video_title="Import Purchase via Bill Picture or PDF"
      onBackPress={stepBack}
      bottomBar={isLoading ? null : step === 1 ? uploads[uploadType] : null}
      bottomButton={
        !isLoading && step === 2 && mapping.hasProducts
          ? {
              title: 'Finish Mapping',
              isLoading: isMakingLines,
              onPress: () => {
                // An incomplete mapping ends here, before any line is made, and step 2 stays open.
                if (!mapping.validatePurchase()) return;
                // After a way back from step 3, the rows must carry the corrections already made
                // there, such as a retyped batch number, before lines are made from them.
                const rows = mapping.keptRows().map(check.corrected);
                makeLines(rows, {
                  // The check must be filled by the time step 3 mounts, because that step picks
                  // its first product once, on mounting. Opened on an empty check it would start
                  // at index -1 and show nothing, so both changes belong to the same transition.
                  onMade: (lines) =>
                    startTransition(() => {
                      check.start(rows, lines);
                      setStep(STEPS);
                    }),
                });
              },
            }
          : undefined
      }
    >
      {isLoading ? (
        <View role="progressbar" aria-label="Loading" style={styles.middle}>
          <BillScanPicture label="Your bill is being read" />
          <LongWaitNote />
        </View>
      ) : null}
      {!isLoading && step === 1 && (
        <>
          <ImportHead text="Take a Bill Picture or Upload PDF" step={1} steps={STEPS} />
          <View style={styles.middle}>
            <BillScanPicture label="A bill that lies whole inside the camera's frame" />
            <HelpVideoLink page="bill_scan_pdf" header="How to add Purchase via Image" />
          </View>
        </>
      )}
      {!isLoading && step === 2 && (
        <MappingList
          mapping={mapping}
          fromScreen={PurchaseScreens.ScrPurchaseBillScanPdfUpload}
          head={<ImportHead text={`Verify Mappings (${mapping.rows.length} Products)`} step={2} steps={STEPS} hasLegend />}
        />
      )}
      {step === STEPS && (
        <ScrBillScanPdfUploadAddBatch
          check={check}
          onLastElementReached={(accepted) => {
            void trackMarketingEvent(MarketingEvent.Purchase_ScanDocument_Added);
            // Takes the products from the argument, not from check: the last acceptance is still a
            // pending transition at this moment, so check would lack what was just typed.
            writePurchase(accepted, {
              invoiceNo: invoice.purchase_invoice_no,
              invoiceDate: invoice.purchase_invoice_date,
              dateFormat: invoice.invoice_date_format,
              isChallan: invoice.purchase_is_challan,
              distributor: invoice.distributor_details,
            });
          }}
        />
      )}
      <MoleculeConfirmationDrawer
        isModalVisible={isLeaving}
        onCloseModal={() => setIsLeaving(false)}
        confirmationDescription="Are you sure you want to go back? Please note that all progress would be lost"
        confirmationText="Yes, go back"
        cancelText="No, wait here"
        onDelete={goBackOneStep}
      />
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission} />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 16 },
});

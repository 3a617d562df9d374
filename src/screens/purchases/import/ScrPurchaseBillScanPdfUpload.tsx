import { startTransition, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { detectInvoice, type BillFile, type DetectedInvoice } from '@/api/purchaseImport';
import type { Product } from '@/api/stock';
import { BillScanPicture } from '@/components/art/BillScanPicture';
import { OpenBill } from '@/components/bill/OpenBill';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { getImageFromDocScanner, getMultipleImageFromGallery } from '@/core/deviceServices';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { PurchaseWay } from '@/core/purchases/openPurchase';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens, RootStack } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { updateAddBatchState } from '@/store/addBatchModes';

import { HelpVideoLink } from './HelpVideoLink';
import { ImportHead } from './ImportHead';
import { MappingList } from './MappingList';
import { mayReadFiles, pickBillFile } from './pickedBill';
import { ScrBillScanPdfUploadAddBatch } from './ScrBillScanPdfUploadAddBatch';
import { useMapping } from './useMapping';
import { usePurchaseLines } from './usePurchaseLines';

type Params = {
  uploadType?: string;
  /** Found or created for the row whose search was opened last. */
  productDetail?: Product;
  /** The pages of a long bill, as data addresses. */
  selected_images?: { record_image_base64: string }[];
};
type Props = { route: { params?: Params } };

const STEPS = 3;

/** Turns a distributor's bill, photographed or as a PDF, into the purchase being entered. */
export function ScrPurchaseBillScanPdfUpload(props: Props) {
  const bill = useAppSelector(({ addPurchase }) => addPurchase.begun_at);
  return (
    <OpenBill bill={bill}>
      <BillImport {...props} />
    </OpenBill>
  );
}

function BillImport({ route }: Props) {
  const { snackbar, showFailure } = useSnackbar();
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  const [uploadType, setUploadType] = useState(route.params?.uploadType);
  const [step, setStep] = useState(1);
  const [invoice, setInvoice] = useState<DetectedInvoice>({});
  const [isDetecting, setIsDetecting] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);
  const mapping = useMapping(showFailure);
  const { ask, forget } = useNewestReply();
  const [isAdding, addItemToPurchase] = usePurchaseLines(showFailure, step === STEPS);

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_ScanDocument_Landed), []);
  const isFocused = useScreenFocus();
  useEffect(() => {
    if (isFocused) store.dispatch(updateAddBatchState({ currentStack: RootStack.PurchaseStack }));
  }, [isFocused]);

  const getPurchaseDetailsFromImageOrPdf = (file: BillFile) => {
    // The next bill must not show the products of the one before, whatever fails.
    mapping.clear();
    setInvoice({});
    setStep(1);
    setIsDetecting(true);
    void trackMarketingEvent(MarketingEvent.Purchase_ScanDocument_Scanned);
    void ask(detectInvoice(file), ({ data, message }) => {
      setIsDetecting(false);
      const products = data.invoice?.products;
      if (data.invoice && products?.length) {
        setInvoice(data.invoice);
        setStep(2);
        mapping.loadFuzzyMappings(products);
      } else if (message) {
        showFailure(message);
      } else if (data.invoice) {
        showFailure('No products were found in your invoice, Please Check Again');
      }
    });
  };

  const processPages = (img_base_64: string[]) => {
    if (img_base_64.length > 0) getPurchaseDetailsFromImageOrPdf({ img_base_64 });
  };
  const scan = () => {
    getImageFromDocScanner((pages) => processPages(pages ?? [])).catch((error: unknown) =>
      showFailure(error instanceof Error ? error.message : String(error)),
    );
  };
  const pickPictures = async () => {
    if (await mayReadFiles()) {
      await getMultipleImageFromGallery((pictures) => processPages(pictures.map(({ data }) => data)));
    }
  };
  const selectOneFile = async () => {
    const pdf_base_64 = await pickBillFile('application/pdf', showFailure);
    if (pdf_base_64) getPurchaseDetailsFromImageOrPdf({ pdf_base_64 });
  };

  useReturnedParams(route.params, ({ uploadType: chosen, productDetail, selected_images }) => {
    if (chosen) setUploadType(chosen);
    if (chosen === PurchaseWay.pdf) void selectOneFile();
    if (productDetail) mapping.onProductCreated(productDetail);
    if (selected_images) processPages(selected_images.map(({ record_image_base64 }) => record_image_base64.split(',')[1]));
  });

  const goBackOneStep = () => {
    setIsLeaving(false);
    setStep(step - 1);
  };
  const stepBack = useBackStep(() => {
    // Whoever waits for the reading of a bill and goes wants it no more.
    forget();
    setIsDetecting(false);
    if (step === 1) return false;
    setIsLeaving(true);
    return true;
  });

  const isLoading = isDetecting || mapping.isLoading;
  const uploads: Record<string, React.ReactElement | undefined> = {
    [PurchaseWay.picture]: (
      <DrawerAnswers
        left={{ title: 'Scan via Camera', onPress: scan, state: 'primary' }}
        right={{ title: 'Upload via Gallery', onPress: () => void pickPictures(), state: 'outline' }}
      />
    ),
    [PurchaseWay.pdf]: <DrawerAnswers right={{ title: 'Attach a PDF File', onPress: () => void selectOneFile() }} />,
  };

  return (
    <MoleculeScreen
      title={ovStrings.parties.add_purchase}
      noHeader={isLoading}
      helpSection={false}
      page_name="bill_scan_pdf"
      watch_video_title="Import Purchase via Bill Picture or PDF"
      onBackPress={stepBack}
      snackbar={snackbar}
      bottomBar={isLoading ? null : step === 1 ? uploads[uploadType ?? ''] : null}
      bottomButton={
        !isLoading && step === 2 && mapping.hasProducts
          ? {
              title: 'Finish Mapping',
              onPress: () => {
                if (!mapping.validatePurchase()) return;
                snackbar.onHide();
                startTransition(() => setStep(STEPS));
              },
            }
          : undefined
      }
    >
      {isLoading ? (
        <View role="progressbar" aria-label="Loading" style={styles.middle}>
          <BillScanPicture label="Your bill is being read" />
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
          mappedProducts={mapping.rows}
          onProductAccepted={(index, product) => {
            snackbar.onHide();
            mapping.changeRow(mapping.rows[index].key, product);
          }}
          onLastElementReached={(rows, saleSettings) =>
            addItemToPurchase(rows, {
              event: MarketingEvent.Purchase_ScanDocument_Added,
              saleSettings,
              header: {
                invoiceNo: invoice.purchase_invoice_no,
                invoiceDate: invoice.purchase_invoice_date,
                dateFormat: invoice.invoice_date_format,
                isChallan: invoice.purchase_is_challan,
                distributor: invoice.distributor_details,
              },
            })
          }
          isBusy={isAdding}
          showFailure={showFailure}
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

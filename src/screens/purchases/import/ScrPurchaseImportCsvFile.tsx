/*
 * Brings a distributor's CSV file into the purchase being entered. The distributor comes first:
 * without one the search opens, and with one the server is asked whether it has a method for that
 * distributor's files. An uploaded file either comes back mapped, which opens the mapping list, or
 * has to wait, which starts a countdown and then leads back to attaching. Both requests share one
 * ask and one isAsking flag, so every path that ends or drops a request must also reset the flag.
 * Finishing the mapping makes the lines and writes them directly, with no batch check between.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { getSaleSettings, type SaleSettings } from '@/api/business';
import { getDistributorCsvMethod, getPurchaseDetailFromCsv, type CsvDetail } from '@/api/purchaseImport';
import { OpenBill } from '@/components/bill/OpenBill';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { changePurchaseDistributor } from '@/core/purchases/purchaseDistributor';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

import { AttachArea, CsvDistributor, MappingInProgress } from './CsvFileArea';
import { HelpVideoLink } from './HelpVideoLink';
import { ImportHead } from './ImportHead';
import { MappingList } from './MappingList';
import { pickBillFile } from './pickedBill';
import { useMapping } from './useMapping';
import { useMappingCountdown } from './useMappingCountdown';
import { usePurchaseLines, writePurchase } from './usePurchaseLines';

type Props = { route: { params?: ParamsByRoute['ScrPurchaseImportCsvFile'] } };

/**
 * Milliseconds between the end of the countdown and the next question about the distributor's
 * method.
 */
const PAUSE_BEFORE_CHECK = 400;

/** Turns a distributor's CSV file into the purchase being entered. */
export function ScrPurchaseImportCsvFile(props: Props) {
  return (
    <OpenBill kind="purchase">
      <CsvImport {...props} />
    </OpenBill>
  );
}

/**
 * Holds what does not depend on the distributor, so the landing event and the sale settings are
 * not repeated when another distributor remounts CsvFile.
 */
function CsvImport(props: Props) {
  const distributor_id = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail.distributor_id);
  const [saleSettings, setSaleSettings] = useState<SaleSettings>();
  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Purchase_UploadCSV_Landed);
    void getSaleSettings().then(({ statusCode, data }) => {
      // On any other status the settings stay undefined, and the lines are then made without them.
      if (statusCode === 200) setSaleSettings(data.sale_settings);
    });
  }, []);
  // Nothing of one distributor's file reaches the next one's.
  return <CsvFile key={distributor_id} {...props} saleSettings={saleSettings} />;
}

/**
 * Naming this screen as the target brings the choice back here as selectedDistributor in the
 * route's params.
 */
const chooseDistributor = () =>
  openRoute(UniversalSearchScreens.ScrSearchDistributor, { toScreen: PurchaseScreens.ScrPurchaseImportCsvFile });

function CsvFile({ route, saleSettings }: Props & { saleSettings?: SaleSettings }) {
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  const distributor = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail);
  const { distributor_id } = distributor;
  // In "waiting" the server has taken the file but not mapped it; "mapping" is entered only with a
  // reply whose automatic mapping succeeded.
  const [stage, setStage] = useState<'attaching' | 'waiting' | 'mapping'>('attaching');
  const [hasMethod, setHasMethod] = useState(false);
  // Starts as true with a known distributor, because the question about the method goes out right
  // after mounting and loadMethod does not set the flag itself. Without a distributor nothing is
  // asked, and true would leave the screen loading.
  const [isAsking, setIsAsking] = useState(Boolean(distributor_id));
  const [detail, setDetail] = useState<Partial<CsvDetail>>({});
  const mapping = useMapping();
  const { ask, forget } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const showSuccess = useSuccess();
  const [isAdding, makeLines] = usePurchaseLines(stage === 'mapping');

  const loadMethod = (id: Identifier) =>
    void ask(getDistributorCsvMethod(id), ({ statusCode, data, message }) => {
      setIsAsking(false);
      // Only a literal true counts, so a reply without the field means that no method exists.
      if (statusCode === 200) setHasMethod(data.method_found === true);
      else showOwnFailure(message);
    });
  // Runs once per mount, which is enough: another distributor_id changes the key in CsvImport and
  // mounts this component afresh.
  const start = useEffectEvent(() => (distributor_id ? loadMethod(distributor_id) : chooseDistributor()));
  useEffect(() => start(), []);

  const recheck = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A change of distributor unmounts this component, and a pending timer would still ask about the
  // former one.
  useEffect(() => () => clearTimeout(recheck.current), []);
  const countdown = useMappingCountdown(() => {
    // A file that is being read meanwhile goes on.
    if (isAsking) return;
    setStage('attaching');
    // Asks again once the wait is over, since a method may exist by now; if so, the heading counts
    // 2 steps instead of 3.
    recheck.current = setTimeout(() => {
      if (!distributor_id) return;
      setIsAsking(true);
      loadMethod(distributor_id);
    }, PAUSE_BEFORE_CHECK);
  });

  const getPurchaseDetailsFromCsv = (csv: string) => {
    // A file chosen within the 400 ms pause takes precedence: the delayed question would otherwise
    // go through the same ask while the file is being read.
    clearTimeout(recheck.current);
    void trackMarketingEvent(MarketingEvent.Purchase_UploadCSV_Uploaded);
    setIsAsking(true);
    void ask(getPurchaseDetailFromCsv(distributor_id, csv), ({ statusCode, data, message }) => {
      setIsAsking(false);
      // The stage is left alone on failure, so the user can attach a file again.
      if (statusCode !== 200) return showFailure(message || 'Something went wrong');
      if (data.is_auto_mapping_successful) {
        // A countdown from an earlier file may still run, as going back does not stop it. Its end
        // would throw the user out of the mapping and back to attaching.
        countdown.stop();
        // Kept for finishMapping, which needs the invoice number, date and method id of this
        // reply.
        setDetail(data);
        setStage('mapping');
        mapping.loadFuzzyMappings(data.products ?? []);
      } else {
        setStage('waiting');
        countdown.start();
        showSuccess('CSV Upload Succeeded');
      }
    });
  };
  const selectOneFile = async () => {
    if (!distributor_id) return chooseDistributor();
    const csv = await pickBillFile('*/*');
    // Picking nothing changes nothing.
    if (csv) getPurchaseDetailsFromCsv(csv);
  };

  useReturnedParams(route.params, ({ selectedDistributor, productDetail }) => {
    // As soon as the store holds another distributor_id, CsvFile is mounted anew with empty state;
    // choosing the same distributor again keeps everything.
    if (selectedDistributor) changePurchaseDistributor({ ...selectedDistributor });
    if (productDetail) mapping.onProductCreated(productDetail);
  });

  const stepBack = useBackStep(() => {
    if (stage === 'attaching') return false;
    // A reply that still arrives must not move the screen on after the user has gone back. Its
    // handler would have ended the loading, so the flag is reset here by hand.
    forget();
    setIsAsking(false);
    setStage('attaching');
    mapping.clear();
    return true;
  });

  const finishMapping = () => {
    if (!mapping.validatePurchase()) return;
    makeLines(mapping.keptRows(), {
      saleSettings,
      // The sale rate is taken from the MRP: a row with batch_mrp 200 gets batch_sale_rate 200.
      // The mapped product becomes the line's medicine.
      changesOf: ({ batch_mrp, main_mapping }) => ({ batch_sale_rate: batch_mrp, medicine: main_mapping, editable: false }),
      onMade: (lines) => {
        void trackMarketingEvent(MarketingEvent.Purchase_UploadCSV_Added);
        // No distributor is passed, unlike for a scanned bill, because it was chosen beforehand
        // and is already in the store.
        writePurchase(lines, {
          invoiceNo: detail.invoice_no,
          invoiceDate: detail.invoice_date,
          dateFormat: detail.invoice_date_format,
          csvMethodId: detail.purchase_csv_import_method_id,
        });
      },
    });
  };

  const isMapping = stage === 'mapping';
  // Waiting and mapping both count as step 2; the total depends on whether the distributor's
  // method is known.
  const head = (
    <ImportHead
      text={isMapping ? `Verify Mappings (${mapping.rows.length} Products)` : 'Attach CSV to Import'}
      step={stage === 'attaching' ? 1 : 2}
      steps={hasMethod ? 2 : 3}
      hasLegend={isMapping}
    />
  );
  return (
    <MoleculeScreen
      title="Import CSV File"
      helpSection={false}
      page_name="import_csv"
      watch_video_title="Import Purchase via CSV"
      onBackPress={stepBack}
      isLoading={isAsking || mapping.isLoading || isAdding}
      bottomButton={isMapping && mapping.hasProducts ? { title: 'Finish Mapping', onPress: finishMapping } : undefined}
    >
      {isMapping ? (
        <MappingList mapping={mapping} fromScreen={PurchaseScreens.ScrPurchaseImportCsvFile} head={head} />
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          {head}
          <CsvDistributor distributor={distributor} />
          {stage === 'attaching' ? (
            <AttachArea onPress={() => void selectOneFile()} />
          ) : (
            <MappingInProgress left={countdown.left} />
          )}
          <HelpVideoLink page="import_csv" header="How to import Purchase via CSV" />
        </ScrollView>
      )}
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission} />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ content: { gap: 8, paddingBottom: 16 } });

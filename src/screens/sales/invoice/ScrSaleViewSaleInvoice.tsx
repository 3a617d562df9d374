/*
 * Shows a saved sale as a printable page and lets the user download, print, send or remind from
 * it. The route says which invoice is meant, useSaleInvoice turns it into the invoice, its loading
 * state and the paper size, and the same page markup serves the view and the PDF. Each action
 * receives the invoice held at that render, and does nothing while there is none. Retailers and
 * other businesses differ in the paper sizes offered, in SMS or mail, and in the refill list. Slow
 * actions run through useBusy, whose flag marks the button concerned.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View, ScrollView } from 'react-native';
import Download from 'lucide-react-native/icons/download';
import Mail from 'lucide-react-native/icons/mail';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import Printer from 'lucide-react-native/icons/printer';

import { mailInvoice, sendInvoiceSms, type InvoiceRoute, type SaleInvoice } from '@/api/saleInvoices';
import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { ButtonPair } from '@/components/ButtonPair';
import { DocumentActions } from '@/components/DocumentActions';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { numberings, useDownload } from '@/core/downloads';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useBusy } from '@/core/hooks/useBusy';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { checkShowNotificationPermissionDrawer } from '@/core/notificationPermission';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { localDay } from '@/core/values';
import { openWhatsApp, openWhatsAppLink } from '@/core/whatsApp';
import { navigateToStackThenPage, openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { HtmlView } from '@/platform/HtmlView';
import { htmlToPdf } from '@/platform/print';
import { store, useAppSelector } from '@/store';
import { addNewSale } from '@/store/addSale';
import { isRetailer } from '@/store/business';

import { InvoiceCustomer, InvoiceDue } from './InvoiceCustomer';
import { InvoiceHeader } from './InvoiceHeader';
import { invoiceMessage, reminderMessage } from './invoiceMessages';
import { pageOf, paperSizes, pdfPage } from './invoicePaper';
import { PaperSizes } from './PaperSizes';
import { printInvoice } from './printInvoice';
import { RefillFollowups } from './RefillFollowups';
import { useSaleInvoice } from './useSaleInvoice';

const icon = { size: 20, color: themeColors.dark };

/**
 * Names this screen as toScreen, so that the settings know where the user came from.
 */
const openSettings = () =>
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrInvoiceInfo, true, {
    toScreen: SalesScreens.ScrSaleViewSaleInvoice,
  });

const startNewSale = () => {
  // The store gets its new sale before the bill screen opens; in the other order that screen could
  // first render with the old one.
  store.dispatch(addNewSale());
  openRoute(SalesScreens.ScrAddSales, { fromScreen: SalesScreens.ScrSaleViewSaleInvoice });
};

/** A saved sale as its customer gets it: on paper, as a file, or by a message. */
export function ScrSaleViewSaleInvoice() {
  // Settled before anything else, because the invoice, the SMS and the back key all depend on the
  // same merged route.
  const route = useInvoiceRoute();
  const business = useAppSelector((state) => state.business.business);
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  const view = useSaleInvoice(route);
  const { invoice, shownSize } = view;
  const isRetail = isRetailer(business);
  const sender = { business_name: business.business_name, isRetailer: isRetail };

  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Sale_ViewInvoice_Landed);
  }, []);
  // The prompt belongs to the moment after saving a bill. The route object changes only when new
  // params arrive, so ordinary renders do not ask again, while a further bill opened on this same
  // mounted screen does.
  useEffect(() => {
    if (route.from_screen === SalesScreens.ScrAddSales) void checkShowNotificationPermissionDrawer();
  }, [route]);
  useBackKey(
    quickActionBackNavigationSuper(() => {
      // The back key follows the route's toScreen, unlike the Close button, which goes to the list
      // of sales. Returning true tells the platform that the key has been handled.
      openRoute(route.toScreen);
      return true;
    }),
  );

  const showSuccess = useSuccess();
  const saveDownload = useDownload();
  // The sale detail is split off for the file name, and the rest is what pageOf needs. A sale
  // "A12" is named "A12_" plus the local day; without a number the name begins with the
  // underscore.
  const [isSaving, saveFile] = useBusy(async ({ sale_detail = {}, ...pages }: SaleInvoice) => {
    await saveDownload({
      name: `${sale_detail.sale_invoice_no ?? ''}_${localDay()}`,
      kind: 'pdf',
      // Passed as a function, so that the PDF is not made before saveDownload asks for it. It uses
      // the size now shown, so the file matches the page on the screen.
      base64: () => htmlToPdf(pageOf(pages, shownSize), pdfPage(shownSize ?? '', isRetail)),
      numbering: numberings.underscore,
    });
  });
  const [isPrinting, print] = useBusy(async (printed: SaleInvoice) => {
    void trackMarketingEvent(MarketingEvent.Sale_ViewInvoice_Printed);
    const result = await printInvoice(printed, shownSize, view.opensCashDrawer);
    // printInvoice may give no result, and then the user is told nothing; otherwise isDone decides
    // between success and failure.
    if (result) (result.isDone ? showSuccess : showFailure)(result.message);
  });
  const [isSending, send] = useBusy(async ({ sale_detail }: SaleInvoice) => {
    // The SMS is asked for with the whole route, the mail with the sale id alone.
    const { statusCode, message } = await (isRetail ? sendInvoiceSms(route) : mailInvoice(sale_detail?.sale_id));
    if (isRetail) void trackMarketingEvent(MarketingEvent.Sale_ViewInvoice_SMS_Triggered);
    // Returning here keeps the success event and the success message from following a failed
    // request. The event before it counts attempts, so it is tracked for either outcome.
    if (statusCode !== 200) return showFailure(message);
    if (isRetail) void trackMarketingEvent(MarketingEvent.Sale_ViewInvoice_Triggered_SMS_Successful);
    showSuccess(isRetail ? 'SMS Sent Successfully' : 'Invoice Mailed');
  });

  const sendWhatsApp = (sent: SaleInvoice) => {
    void trackMarketingEvent(MarketingEvent.Sale_ViewInvoice_Whatsapp_Triggered);
    // The button appears for a customer with an id, which does not promise a mobile number, so the
    // number is checked at the press.
    const number = sent.customer_detail?.customer_mobile_number;
    if (number) openWhatsApp(number, invoiceMessage(sent, sender));
    else showFailure('Mobile Number Not Present for Customer');
  };
  const remind = (sent: SaleInvoice) => {
    const number = sent.customer_detail?.customer_mobile_number;
    if (number) openWhatsAppLink(number, reminderMessage(sent, sender));
    else showFailure('Mobile Number not present for Customer');
  };

  // Sending needs a customer on record. Without an id only download and print are offered.
  const hasCustomer = Boolean(invoice?.customer_detail?.customer_id);
  const { bills } = ovStrings;
  // Wraps a deed into a press handler that checks for the invoice, so the deeds themselves can
  // take it as given. It also keeps the press event from reaching them as an argument.
  const withInvoice = (deed: (invoice: SaleInvoice) => void) => () => invoice && deed(invoice);
  const actions = [
    { label: bills.download, icon: <Download {...icon} />, isBusy: isSaving, onPress: withInvoice(saveFile) },
    ...(hasCustomer
      ? [
          {
            label: isRetail ? bills.send_sms : bills.send_mail_csv,
            icon: isRetail ? <MessageSquareText {...icon} /> : <Mail {...icon} />,
            isBusy: isSending,
            onPress: withInvoice(send),
          },
          { label: bills.whatsapp, icon: <WhatsAppIcon {...icon} />, onPress: withInvoice(sendWhatsApp) },
        ]
      : []),
    { label: 'Print Now', icon: <Printer {...icon} />, isBusy: isPrinting, onPress: withInvoice(print) },
  ];

  // A failure takes over the screen only while no invoice is held; one already loaded stays
  // visible. The balance is tested as a number, so "0.00", undefined and unreadable text all hide
  // the due row. The refill list needs both a retailer and at least one entry.
  return (
    <MoleculeScreen
      noHeader
      bottomBar={
        <ButtonPair
          left={
            <AtomButton
              title={ovStrings.btn_close}
              state={view.isLoading ? 'disabled' : 'outline'}
              onPress={() => openRoute(SalesScreens.ScrViewSales)}
            />
          }
          right={<AtomButton title={bills.new_sale} state="primary" onPress={startNewSale} />}
        />
      }
    >
      {!invoice && view.failure !== undefined ? (
        // Right after "Save" a bare failure reads as if that had failed, and the bill would be typed again.
        <MoleculeTryAgain
          message={route.from_screen ? `The bill is saved. ${view.failure}` : view.failure}
          onTryAgain={view.tryAgain}
        />
      ) : (
        <>
          <InvoiceHeader sale={invoice?.sale_detail} onAmountPress={openSettings} />
          <View style={styles.page}>
            {invoice ? <HtmlView html={pageOf(invoice, shownSize)} /> : null}
            {view.isLoading && (
              <View style={styles.loading}>
                <AtomLoader notFullScreen size="large" />
              </View>
            )}
          </View>
          <ScrollView style={styles.controls} contentContainerStyle={styles.controlled}>
            <PaperSizes
              sizes={paperSizes.filter(({ isForRetailers }) => isRetail || !isForRetailers)}
              chosen={view.pageSize}
              onChoose={view.choosePageSize}
            />
            <DocumentActions actions={actions} isReady={invoice !== undefined} />
            {invoice?.customer_detail ? (
              <InvoiceCustomer customer={invoice.customer_detail} sale={invoice.sale_detail} isRetail={isRetail} />
            ) : null}
            {Number(invoice?.sale_detail?.balance) ? (
              <InvoiceDue balance={invoice?.sale_detail?.balance} onRemind={withInvoice(remind)} />
            ) : null}
            {isRetail && invoice?.customer_followups?.length ? <RefillFollowups followups={invoice.customer_followups} /> : null}
          </ScrollView>
        </>
      )}
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission} />
    </MoleculeScreen>
  );
}

/** What a later opening does not name stays as it was. */
function useInvoiceRoute(): InvoiceRoute {
  // The params object serves as the mark of an opening, so it has to keep its identity between
  // renders; a fresh object each time would set state on every render without end.
  const params = useParams<'ScrSaleViewSaleInvoice'>();
  const [route, setRoute] = useState<{ given?: object; held: InvoiceRoute }>({
    held: { is_business_distributor: false, toScreen: SalesScreens.ScrViewSales },
  });
  // Same object, same opening: the held route is returned unchanged, which also keeps the effects
  // that depend on it quiet.
  if (params === route.given) return route.held;
  // Later params win key by key. If the first opening gave from_screen and the next gives only
  // another toScreen, from_screen is still there. A key given explicitly as undefined does
  // overwrite the held value.
  const held = { ...route.held, ...params };
  // Setting state while rendering makes React render again at once, before effects run, so no
  // effect sees the old route with new params. The next pass finds params equal to given and
  // stops.
  setRoute({ given: params, held });
  return held;
}

/**
 * The page takes the free height but at least 200, and the controls scroll within at most half of
 * the screen. The loading layer covers the page with an opaque-looking ground, so an invoice being
 * replaced stays mounted beneath it.
 */
const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 200 },
  loading: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.light,
  },
  controls: { flexGrow: 0, maxHeight: '50%', borderTopWidth: 8, borderTopColor: themeColors.gray2 },
  controlled: { flexGrow: 0 },
});

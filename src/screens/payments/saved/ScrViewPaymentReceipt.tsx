/*
 * Shows the receipt of a saved payment as an HTML page and offers to mail, save, print or send it
 * by WhatsApp. The page is loaded once by the payment's ids; saving and mailing call the same
 * endpoint again with a flag, while printing and WhatsApp use what is already loaded. The way back
 * depends on the screen that opened the receipt. The header can be drawn before the receipt
 * arrives, from whatever the route already knows.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Download from 'lucide-react-native/icons/download';
import Mail from 'lucide-react-native/icons/mail';
import Printer from 'lucide-react-native/icons/printer';

import { getPaymentReceipt, type ReceiptPayment } from '@/api/payments';
import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomText } from '@/components/AtomText';
import { DocumentActions } from '@/components/DocumentActions';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { numberings, useDownload } from '@/core/downloads';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { customMoment, INR, textOfBase64 } from '@/core/values';
import { openWhatsAppLink } from '@/core/whatsApp';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { HtmlView } from '@/platform/HtmlView';
import { printHtml } from '@/platform/print';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { openProfile, profileOf } from '../inOut/party';
import { PaymentParty } from '../PaymentParty';
import { receiptMessage } from './receiptMessage';

const icon = { size: 20, color: themeColors.dark };

/** The receipt of a saved payment, and the ways to pass it on. */
export function ScrViewPaymentReceipt() {
  const { payment, party_detail, from_screen } = useParams<'ScrViewPaymentReceipt'>();
  const { payment_in_sales_summary_id, payment_out_purchase_summary_id } = payment;
  // Only the ids are taken, because `payment` may be a whole saved payment or, after a save, an
  // object with a single id. The other id is then undefined.
  const ids = { payment_in_sales_summary_id, payment_out_purchase_summary_id };
  const { business, business_user } = useAppSelector((state) => state.business);
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  const [asksToMail, setAsksToMail] = useState(false);
  const { data, failure, tryAgain } = useLoaded(getPaymentReceipt, ids);
  const { base64, payment_transactions = [] } = data ?? {};
  // The empty object lets the code below read fields before anything has loaded. In `shown` it is
  // spread last, so loaded values win over those of the route.
  const receipt: ReceiptPayment = data?.payment ?? {};
  const html = base64 ? textOfBase64(base64) : '';
  // After a save the route knows no more than the payment's id.
  const shown = { ...payment, ...receipt };

  // False means there is no known screen to return to and nothing has been moved here.
  const stepBack = useBackStep(() => {
    if (!from_screen) return false;
    // A profile goes through `openProfile`, which may uncover a bill lying over it and forgets the
    // payment steps too. Any other screen is simply opened.
    if (from_screen === profileOf(true) || from_screen === profileOf(false)) openProfile(from_screen === profileOf(true));
    else openRoute(from_screen);
    // Needed after both branches: the steps that `openProfile` forgets do not include the receipt.
    forgetScreens(RootStack.MoreStack, [MoreScreens.ScrViewPaymentReceipt]);
    return true;
  });

  const saveDownload = useDownload();
  const [isSaving, savePdf] = useBusy(async () => {
    // The loaded receipt is HTML, so the PDF takes a request of its own. If that reply names no
    // payment, the number comes from the receipt on screen; a reply of 200 without a document
    // still counts as a failure.
    const reply = await getPaymentReceipt({ ...ids, is_pdf: true });
    const { base64: pdf, payment: named = receipt } = reply.data;
    if (reply.statusCode !== 200 || !pdf) return showFailure(reply.message || 'Something went wrong');
    const number = named.payment_invoice_no ?? 'Receipt';
    // A slash would be read as a folder in a file name, so 'A/12/7' is saved as 'A-12-7', while
    // the title keeps the slashes.
    const isSaved = await saveDownload({
      name: number.replaceAll('/', '-'),
      kind: 'pdf',
      base64: pdf,
      numbering: numberings.brackets,
      title: number,
    });
    // Sent only if the file was really saved, and not awaited, so the button does not stay busy
    // for it.
    if (isSaved) void trackMarketingEvent(MarketingEvent.Reports_ViewReport_Downloaded_CSV);
  });
  // The flag asks the server to send the mail, so there is no document to handle here. Only a
  // failure brings a message.
  const [isMailing, mail] = useBusy(async () => {
    const { statusCode, message } = await getPaymentReceipt({ ...ids, is_email: true });
    if (statusCode !== 200) showFailure(message || 'Something went wrong');
  });
  // Prints the HTML already on screen, without another request.
  const print = () => {
    void trackMarketingEvent(MarketingEvent.Reports_ViewReport_Downloaded_PDF);
    void printHtml(html);
  };
  const sendWhatsApp = () => {
    const { party_name, party_mobile_number } = receipt;
    // The name is required as well as the number, though the message speaks only of the number.
    if (!party_name || !party_mobile_number) return showFailure('Mobile Number Not Present for Customer');
    // `business_user` is spread last, so its fields win where both objects have the same one.
    openWhatsAppLink(party_mobile_number, receiptMessage(receipt, { ...business, ...business_user }));
  };

  // A retailer cannot mail the receipt of a payment in, but can mail that of a payment out; other
  // businesses can mail both. Until the receipt has loaded `is_payment_in` is undefined, and the
  // action is offered.
  const canMail = !(isRetailer(business) && receipt.is_payment_in);
  const actions = [
    ...(canMail
      ? [
          {
            label: 'Email Now',
            icon: <Mail {...icon} />,
            isBusy: isMailing,
            // The address is checked before asking, so the question below is not put with an
            // undefined address in it.
            onPress: () => (receipt.party_email ? setAsksToMail(true) : showFailure('Party Email not found')),
          },
        ]
      : []),
    { label: 'Save as PDF', icon: <Download {...icon} />, isBusy: isSaving, onPress: savePdf },
    { label: 'Print Now', icon: <Printer {...icon} />, onPress: print },
  ];
  // The page area has three states: the loader while there is neither data nor failure, the
  // receipt once there is data, and the message on failure. Data and failure are tested apart, so
  // a receipt already there stays visible above the message.
  return (
    <MoleculeScreen
      title="View Payment Receipt"
      helpSection={false}
      onBackPress={stepBack}
      bottomButton={{
        title: 'WhatsApp Now',
        iconName: <WhatsAppIcon size={24} color={themeColors.light} />,
        onPress: sendWhatsApp,
      }}
    >
      <PaymentParty party={party_detail} />
      <View style={styles.payment}>
        <View style={styles.left}>
          <AtomText text={shown.payment_invoice_no} ellipsis theme="headline_3" />
          <AtomText text={`Date: ${customMoment(shown.payment_date)?.format('DD MMM YYYY') ?? '-'}`} theme="headline_5" />
        </View>
        <View style={styles.right}>
          <AtomText text={shown.payment_amount ? INR(shown.payment_amount) : '-'} theme="headline_3" />
          <AtomText text={`${payment_transactions.length} Invoices`} theme="headline_5" />
        </View>
      </View>
      <View style={styles.page}>
        {data ? <HtmlView html={html} /> : null}
        {failure === undefined ? null : <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
        {!data && failure === undefined && <AtomLoader />}
      </View>
      <DocumentActions actions={actions} isReady={data !== undefined} />
      <MoleculeConfirmationDrawer
        isModalVisible={asksToMail}
        onCloseModal={() => setAsksToMail(false)}
        confirmationDescription={`Do you want to send this receipt to ${receipt.party_email}`}
        cancelText="Cancel"
        confirmationText="Yes, Send Email"
        onDelete={() => {
          // The question closes before the request starts; from then on `isMailing` marks the
          // action as busy.
          setAsksToMail(false);
          mail();
        }}
      />
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission} />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  payment: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  left: { flex: 1 },
  right: { alignItems: 'flex-end' },
  page: { flex: 1, minHeight: 200, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});

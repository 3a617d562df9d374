/*
 * Turns a choice of output into one request to the server and one way of handing over what comes
 * back: a saved file, a print, or a message that the mail has gone. Selection and reply are passed
 * in at each call and not kept here, so the output follows what the caller holds at that moment. A
 * status other than 200 ends each of these ways with a failure message.
 */
import { exportReport, getReportPage, getReportSpreadsheet, type ReportReply } from '@/api/reports';
import { useBusy } from '@/core/hooks/useBusy';
import { useIsShown } from '@/core/hooks/useIsShown';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { textOfBase64 } from '@/core/values';
import { printHtml } from '@/platform/print';

import { useReportDownload } from './useReportDownload';
import { exportRequest, type ReportSelection } from './selection';

/** Takes the report off the screen, as it stands there: as a file, by e-mail or on paper. */
export function useReportExport() {
  const isShown = useIsShown();
  const showSuccess = useSuccess();
  const saveReport = useReportDownload();
  // The id picks the way out: 0 is a PDF, 1 a spreadsheet, 2 an e-mail, 3 a print. The type
  // matters for id 1 alone.
  return useBusy(async (selection: ReportSelection, reply: Partial<ReportReply>, id: number, type: string) => {
    const request = exportRequest(selection, reply);
    const report = selection.selected_report;
    const save = (base64: string | undefined, isSpreadsheet: boolean) => saveReport({ selection, base64, isSpreadsheet });

    if (id === 3) {
      const { data, statusCode, message } = await getReportPage(request);
      if (statusCode !== 200) return showFailure(message);
      // A reply with status 200 may still carry no page, which must not reach the printer.
      const page = data.base64?.base64;
      if (!page) return showFailure('There is nothing to print. Please try again');
      // Whoever has left the report is busy with something else.
      if (!isShown()) return;
      void trackMarketingEvent(MarketingEvent.Reports_ViewReport_Downloaded_PDF);
      return void printHtml(textOfBase64(page));
    }
    // With type 'csv' an id of 1 passes this branch by and uses the general export below, even for
    // a report that has a spreadsheet call of its own.
    if (id === 1 && type !== 'csv' && report.has_dedicated_excel_api !== undefined) {
      const { data, statusCode, message } = await getReportSpreadsheet(report, selection.selected_date_range);
      return statusCode === 200 ? save(data.excel_base64, true) : showFailure(message);
    }
    const { data, statusCode, message } = await exportReport(id === 0 ? 'pdf' : id === 1 ? 'excel' : 'email', request);
    if (statusCode !== 200) return showFailure(message);
    if (id === 2) return showSuccess('Email has been sent');
    return save(data.base64, id === 1);
  });
}

/*
 * Saves a report's base64 content under a name built from its selection, then counts the download
 * if the file was saved and shows the message that came back.
 */
import { numberings, saveDownload } from '@/core/downloads';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, showSuccess } from '@/core/messages';

import { getDownloadReportName, type ReportSelection } from './selection';

type File = {
  selection: Pick<ReportSelection, 'selected_report' | 'selected_report_option' | 'selected_date_range'>;
  base64?: string;
  isSpreadsheet: boolean;
  /** What the user reads in place of the file's name. */
  title?: string;
};

/** Puts a report into the Download folder and tells how it went. */
export async function saveReport({ selection, base64 = '', isSpreadsheet, title }: File) {
  const { isSaved, message } = await saveDownload({
    name: getDownloadReportName(selection),
    kind: isSpreadsheet ? 'xlsx' : 'pdf',
    base64,
    numbering: numberings.brackets,
    title,
  });
  if (isSaved) {
    const { Reports_ViewReport_Downloaded_CSV, Reports_ViewReport_Downloaded_PDF } = MarketingEvent;
    // Not awaited, so the message below does not wait for the tracking. A spreadsheet is counted
    // under the CSV event.
    void trackMarketingEvent(isSpreadsheet ? Reports_ViewReport_Downloaded_CSV : Reports_ViewReport_Downloaded_PDF);
  }
  // An empty message shows nothing, whether the file was saved or not.
  if (message) (isSaved ? showSuccess : showFailure)(message);
}

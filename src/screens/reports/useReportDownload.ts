import { numberings, useDownload } from '@/core/downloads';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';

import { getDownloadReportName, type ReportSelection } from './selection';

type File = {
  selection: Pick<ReportSelection, 'selected_report' | 'selected_report_option' | 'selected_date_range'>;
  base64?: string;
  isSpreadsheet: boolean;
  /** What the user reads in place of the file's name. */
  title?: string;
};

/** Puts a report into the Download folder and tells how it went. */
export function useReportDownload() {
  const saveDownload = useDownload();
  return async ({ selection, base64 = '', isSpreadsheet, title }: File) => {
    const isSaved = await saveDownload({
      name: getDownloadReportName(selection),
      kind: isSpreadsheet ? 'xlsx' : 'pdf',
      base64,
      numbering: numberings.brackets,
      title,
    });
    const { Reports_ViewReport_Downloaded_CSV, Reports_ViewReport_Downloaded_PDF } = MarketingEvent;
    if (isSaved) void trackMarketingEvent(isSpreadsheet ? Reports_ViewReport_Downloaded_CSV : Reports_ViewReport_Downloaded_PDF);
  };
}

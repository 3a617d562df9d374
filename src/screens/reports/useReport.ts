import { useEffect, useEffectEvent, useState } from 'react';

import { getReportData, type ReportDates, type ReportReply } from '@/api/reports';
import { useLatest } from '@/core/hooks/useLatest';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';

import { dataRequest, type ReportSelection } from './selection';
import { generateTableData, type DisplayRow } from './table/tableRows';

/** A reply with the days that it is about: the one is never shown with another's. */
type Shown = { range: ReportDates; reply: Partial<ReportReply>; rows: DisplayRow[] };

/**
 * A report's table for the days that the user chooses. Until a reply comes, and after a failure, table and days stay as
 * they were. It is read again at each return to the screen.
 */
export function useReport(selection: ReportSelection) {
  const { selected_report } = selection;
  const [wanted, setWanted] = useState(selection.selected_date_range);
  const [shown, setShown] = useState<Shown>();
  const [failure, setFailure] = useState<string>();
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const latestShown = useLatest(shown);

  const read = (range: ReportDates) => {
    if (!selected_report.report_api_endpoint) return;
    const reply = getReportData(selected_report, dataRequest({ ...selection, selected_date_range: range }));
    void ask(reply, ({ data, statusCode, message }) => {
      const reason = message || 'Something went wrong';
      if (statusCode === 200) {
        setFailure(undefined);
        setShown({ range, reply: data, rows: generateTableData(data) });
      } else if (latestShown.current) {
        setWanted(latestShown.current.range);
        showOwnFailure(reason);
      } else {
        setFailure(reason);
      }
    });
  };
  const isInFront = useScreenFocus();
  const reload = () => read(wanted);
  const readAtVisit = useEffectEvent(reload);
  useEffect(() => {
    if (isInFront) readAtVisit();
  }, [isInFront]);

  return {
    shown,
    failure,
    isSlow,
    /** Of the table, or of the one that is awaited while there is none. */
    range: shown?.range ?? wanted,
    /** What the user chose last, unless it failed. */
    wanted,
    chooseRange: (chosen: ReportDates) => {
      setWanted(chosen);
      read(chosen);
    },
    reload,
  };
}

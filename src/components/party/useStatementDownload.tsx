/*
 * Asks for a range of days and a file format, loads the statement as base64 and saves it as a
 * file. `step` moves from the range to the format and back to null, and the range is kept apart
 * from it, so it is still there when the download starts. One request serves both formats, told
 * apart by `download_pdf`.
 */
import { useState } from 'react';
import dayjs from 'dayjs';

import type { APIResponse } from '@/api/fetchAPI';
import { DateRangePicker } from '@/components/DateRangePicker';
import { numberings, useDownload } from '@/core/downloads';
import { useBusy } from '@/core/hooks/useBusy';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';

import { DrawerDownloadFormatActions } from './actionDrawers';

type Range = { from_date: string; to_date: string };

/**
 * The request carries hours and minutes; the file's name has the days only.
 */
const MINUTES = 'YYYY-MM-DD HH:mm';

/**
 * Downloads the statement of a customer or distributor: first the days, then the kind of file. `open` starts it,
 * `drawers` belongs below the screen, which shows `isWorking` as it shows its own loading.
 */
export function useStatementDownload(
  partyName: string | undefined,
  load: (request: Range & { download_pdf: boolean }) => Promise<APIResponse<{ base64: string }>>,
) {
  // Until the user picks other days, the range comes from `lastDays` with 6 months.
  const [range, chooseRange] = useDays((today) => lastDays(today, 6, 'month'));
  const [step, setStep] = useState<'range' | 'format' | null>(null);
  const close = () => setStep(null);

  const saveDownload = useDownload();
  const [isWorking, download] = useBusy(async (download_pdf: boolean) => {
    const { data, statusCode, message } = await load({ ...range, download_pdf });
    if (statusCode !== 200) return showFailure(message);
    // For a party "Main Road" and the days 2026-01-01 to 2026-06-30 the name becomes
    // "MainRoad_01-01-26_30-06-26", as all white space is taken out.
    const days = [range.from_date, range.to_date].map((day) => dayjs(day).format('DD-MM-YY'));
    const isSaved = await saveDownload({
      name: [partyName, ...days].join('_').replace(/\s/g, ''),
      kind: download_pdf ? 'pdf' : 'xlsx',
      base64: data.base64 ?? '',
      numbering: numberings.brackets,
    });
    // Sent for both formats, but only once the file is saved, and nothing waits for it.
    if (isSaved) void trackMarketingEvent(MarketingEvent.Reports_ViewReport_Downloaded_CSV);
  });

  // The picker is mounted only during its step, whereas the format drawer stays mounted and is
  // shown by its prop.
  const drawers = (
    <>
      {step === 'range' && (
        <DateRangePicker
          visible
          selectedDateRange={range}
          onClose={close}
          onChangeDate={({ startDate, endDate }) => {
            // The days are stored before the format is asked for, because `download` reads them
            // from `range`.
            chooseRange(() => ({ from_date: dayjs(startDate).format(MINUTES), to_date: dayjs(endDate).format(MINUTES) }));
            setStep('format');
          }}
        />
      )}
      <DrawerDownloadFormatActions
        isModalVisible={step === 'format'}
        onCloseModal={close}
        heading="Select an Action"
        onDownloadStatement={(format) => {
          close();
          download(format === 'PDF');
        }}
      />
    </>
  );
  return { open: () => setStep('range'), isWorking, drawers };
}

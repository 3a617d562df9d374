/*
 * Loads the report categories, keeps the reports meant for this kind of business and shows them in
 * tabs, with a tab of starred reports in front. Filtering, the starred list and the tab names are
 * all derived anew from the loaded data on each render. The state held here is only the wanted
 * tab. Pressing a star goes through usePressStar and, once answered, triggers a reload that brings
 * the lists up to date.
 */
import { useEffect, useState } from 'react';

import { getReports, type ReportCategory, type ReportDescriptor } from '@/api/reports';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';

import { BusinessReportsList } from './BusinessReportsList';
import { StarIcon } from './StarButton';
import { startReading, usePressStar } from './stars';

/**
 * Serves as both id and label of the first tab, and as the fallback when the wanted tab does not
 * exist.
 */
const STARRED = 'Starred';

/** What the back end offers to this kind of business; a category that is left without reports stays. */
const offeredTo = (business_type_id: unknown, categories: ReportCategory[] = []) =>
  categories.map(({ report_category_name, reports }) => ({
    report_category_name,
    reports: (reports ?? [])
      .filter((report) => (business_type_id === 1 && report.is_retailer) || (business_type_id === 2 && report.is_distributor))
      .map((report): ReportDescriptor => ({ ...report, report_category_name })),
  }));

/** All reports by category, the starred ones first. */
export function ScrBusinessReport() {
  // Passed through Number before filtering, because offeredTo compares strictly: '2' becomes 2 and
  // matches distributors. A value that is neither 1 nor 2 leaves each category empty.
  const business_type_id = useAppSelector((state) => state.business.business.business_type_id);
  // Undefined means that no tab was chosen yet. The first data then sets it to the starred tab or
  // to Sales, unless a returned category has set it before.
  const [tab, setTab] = useState<string>();
  useEffect(() => void trackMarketingEvent(MarketingEvent.Reports_ViewReportList_Landed), []);

  const read = async () => {
    // Must come before the request, since the function it returns is called when the reply
    // arrives, and only for status 200.
    const settleStars = startReading();
    const reply = await getReports();
    if (reply.statusCode === 200) settleStars();
    return reply;
  };
  // Data is shown even when a failure is set, so the retry message appears only if there is
  // nothing to show. Before that, the skeleton waits for isSlow and the screen stays blank until
  // then.
  const { data, failure, isSlow, reload, tryAgain } = useLoaded(read, null, { reloadsOnFocus: true, tellsFailedReload: true });
  const categories = offeredTo(Number(business_type_id), data?.report_categories);
  // Taken from the filtered categories, so a starred report not offered to this business is left
  // out. Each report already carries its category name from offeredTo, which the list needs for
  // its chips.
  const starred = categories.flatMap(({ reports }) => reports.filter((report) => report.is_starred_report));
  // Tabs and panels both take their ids from this list, which keeps their order the same.
  const names = [STARRED, ...categories.map(({ report_category_name }) => report_category_name)];

  // A category name handed back by another screen opens its tab.
  useReturnedParams(useParams<'ScrBusinessReport'>(), ({ report_category_name }) => {
    if (report_category_name) setTab(report_category_name);
  });
  // Chosen once: a star must not move the user to another tab.
  if (data && tab === undefined) setTab(starred.length > 0 ? STARRED : 'Sales');
  // Guards against a name with no tab: if Sales is wanted but no such category was loaded, the
  // starred tab is shown, while the wanted name stays in state.
  const shownTab = names.find((name) => name === tab) ?? STARRED;
  const goBack = useBackStep(() => false);

  const pressStar = usePressStar();
  // The second argument tells whether the press came from the starred tab. Without an answer there
  // is no reload, and the loaded lists stay as they are.
  const star = async (report: ReportDescriptor, isInStarred: boolean) => {
    const isAnswered = await pressStar(report, isInStarred);
    if (isAnswered) void reload();
  };

  return (
    <MoleculeScreen
      title={ovStrings.more.businessReport.business_report}
      theme="Primary"
      helpSection={false}
      onBackPress={goBack}
    >
      {data ? (
        categories.length > 0 && (
          <>
            <MoleculeTabs
              height={56}
              leastShare={0.28}
              selected={shownTab}
              onSelect={setTab}
              tabs={names.map((name) => ({
                id: name,
                label: name,
                mark: name === STARRED ? <StarIcon isStarred={starred.length > 0} /> : undefined,
              }))}
            />
            <MoleculeTabPanels ids={names} selected={shownTab} onSelect={setTab}>
              {(name) => (
                <BusinessReportsList
                  is_starred_reports={name === STARRED || undefined}
                  reports={
                    name === STARRED
                      ? starred
                      : (categories.find(({ report_category_name }) => report_category_name === name)?.reports ?? [])
                  }
                  onStar={(report) => void star(report, name === STARRED)}
                />
              )}
            </MoleculeTabPanels>
          </>
        )
      ) : failure !== undefined ? (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      ) : isSlow ? (
        <AtomSkeletonLoader length={5} />
      ) : null}
    </MoleculeScreen>
  );
}

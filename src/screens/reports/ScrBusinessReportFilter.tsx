/*
 * Collects the choices for one report (grouping, filter picks and days) and then either opens the
 * table view with them or downloads a spreadsheet at once. The outer component waits until a
 * report is known and mounts the inner one, which keeps every choice in its own state. Most
 * pickers are screens of their own: a pressed field records its kind, and the answer comes back
 * later through the route params, where it is merged into the picks. The view can also send back a
 * date range the same way.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getGstr3bSpreadsheet, type ReportDescriptor, type ReportViewBy } from '@/api/reports';
import { AtomDateRangePicker } from '@/components/AtomDateRangePicker';
import { AtomText } from '@/components/AtomText';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { showFailure, showSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { localDay, toTitleCase } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { readAnswer } from './answers';
import type { FilterKind } from './reportFilters';
import { ReportFilterFields } from './ReportFilterFields';
import { filtersOf, missingFilter, NO_VIEW_BY, type Pick, type Picks } from './selection';
import { StarButton } from './StarButton';
import { usePressStar, useStars } from './stars';
import { useReportDownload } from './useReportDownload';

/** Settles what a report shows: its grouping, its filters and its days. */
export function ScrBusinessReportFilter() {
  // Pickers bring back nothing but their answer.
  const opening = useHeldParams<'ScrBusinessReportFilter'>(({ selected_report }) => selected_report !== undefined);
  const { selected_report: report } = opening;
  // The key ties the state below to one report: another report_id mounts a new form with fresh
  // picks, grouping and days, while coming back with the same report keeps them.
  return report ? <ReportFilter key={report.report_id} report={report} isFromStarred={opening.is_from_starred_section} /> : null;
}

function ReportFilter({ report, isFromStarred }: { report: ReportDescriptor; isFromStarred?: boolean }) {
  const texts = ovStrings.more.businessReport;
  const { report_view_by: viewBys = [] } = report;
  // The view returns to this screen: what it was opened with counts once.
  const [cameFromStarred] = useState(isFromStarred);
  const [range, chooseRange] = useDays((today) => lastDays(today, 6));
  // Starts on the first grouping the report offers. NO_VIEW_BY stands in when it offers none, so
  // viewBy can be read without a null check.
  const [viewBy, setViewBy] = useState(viewBys[0] ?? NO_VIEW_BY);
  // Keyed by filter kind, so a second pick of the same kind replaces the first.
  const [picks, setPicks] = useState<Picks>({});
  // The field last opened. It is needed only when an answer arrives, because the expense picker
  // serves two filters and its answer does not say which one asked.
  const [pressed, setPressed] = useState<FilterKind>();
  const isStarred = useStars();
  const pressStar = usePressStar();
  // The view screen reads the same flag from the store, so the drawer here also depends on
  // isInFront; otherwise both screens would show it at once.
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  // The report's view above this screen asks for itself.
  const isInFront = useScreenFocus();
  const selection = {
    selected_date_range: range,
    selected_report_option: viewBy,
    selected_report_dropdown_filter: picks,
    selected_report: report,
  };

  const pick = (kind: FilterKind, value?: Pick) => {
    setPicks((old) => {
      // Without a value the kind is taken out altogether, so a cleared filter leaves no key with
      // undefined behind.
      const { [kind]: _, ...others } = old;
      return value ? { ...old, [kind]: value } : others;
    });
  };
  useReturnedParams(useParams<'ScrBusinessReportFilter'>(), (params) => {
    const { selected_date_range } = params;
    // Params from a picker carry no range, and the view leaves it out for reports without a date
    // filter. In both cases the days chosen here stay.
    if (selected_date_range) chooseRange(() => selected_date_range);
    const answer = readAnswer(params, pressed);
    if (answer) pick(answer.kind, answer.pick);
  });
  const chooseViewBy = (chosen: ReportViewBy) => {
    // A second press on the chosen one must not drop the picks.
    if (chosen.report_view_by_tab_id === viewBy.report_view_by_tab_id) return;
    setViewBy(chosen);
    // Picks survive a change to another grouping that has filters of its own; they are dropped
    // only when the new grouping has none.
    if (!chosen.report_view_by_filters?.length) setPicks({});
  };

  const goBack = useBackStep(() => {
    // Goes to the report list by name instead of one step back, since the screen before this one
    // may be a picker or the view. A report opened from the starred section returns to 'Starred',
    // others to their own category.
    openRoute(MoreScreens.ScrBusinessReport, {
      report_category_name: cameFromStarred ? 'Starred' : report.report_category_name,
    });
    return true;
  });

  const saveReport = useReportDownload();
  const [isSaving, saveSpreadsheet] = useBusy(async () => {
    showSuccess('Downloading...');
    // Only the range is sent. The selection goes along with the file afterwards, but grouping and
    // picks have no part in this request.
    const { data, statusCode, message } = await getGstr3bSpreadsheet(range);
    // Ends before data is read: a failed reply shows its message and no file is saved.
    if (statusCode !== 200) return showFailure(message);
    const file = { selection, base64: data.excel_base64, isSpreadsheet: true, title: report.report_name };
    await saveReport(file);
  });
  const viewReport = () => {
    // This path comes before the check for missing filters, so such a report downloads even with
    // nothing picked and never opens the view from here.
    if (report.has_dedicated_excel_api === true) return saveSpreadsheet();
    // Gives the name of a filter that still needs a pick, which goes straight into the message, or
    // nothing when the selection is complete.
    const missing = missingFilter(selection);
    if (missing) return showFailure(`Please Select ${missing}`);
    openRoute(MoreScreens.ScrBusinessReportView, selection);
  };

  // Worked out on each render from the current grouping, so the fields change as soon as another
  // one is chosen.
  const filters = filtersOf(report, viewBy);
  return (
    <>
      <MoleculeScreen
        title={toTitleCase(report.report_name)}
        helpSection={false}
        rightComponent={<StarButton isStarred={isStarred(report)} onPress={() => void pressStar(report)} />}
        onBackPress={goBack}
        scrolls
        bottomButton={{ title: texts.view_report, isLoading: isSaving, onPress: viewReport }}
      >
        <View style={styles.note}>
          <AtomText text={texts.select_filters_note} theme="headline_4" />
        </View>
        {viewBys.length > 0 && (
          <View role="radiogroup" aria-label="View By" style={styles.block}>
            <AtomText text="View By" theme="headline_3" />
            {viewBys.map((entry) => (
              <MoleculeCheckboxGroup
                key={entry.report_view_by_tab_id}
                isRadio
                isChecked={entry.report_view_by_tab_id === viewBy.report_view_by_tab_id}
                inpLabel={toTitleCase(entry.report_view_by_alias)}
                containerStyles={styles.choice}
                onPress={() => chooseViewBy(entry)}
              />
            ))}
          </View>
        )}
        {filters.length > 0 && (
          <View style={[styles.block, styles.fields]}>
            <AtomText text={texts.filter_by} theme="headline_3" marginBottom={12} />
            <ReportFilterFields filters={filters} picks={picks} onPick={pick} onOpen={setPressed} />
          </View>
        )}
        {report.is_report_date_filter && (
          <View style={[styles.block, styles.dates]}>
            <AtomText text={texts.date_range} theme="headline_3" />
            <AtomDateRangePicker
              fromDate={range.from_date}
              toDate={range.to_date}
              iconColor={themeColors.secondary}
              onChange={({ startDate, endDate }) =>
                chooseRange(() => ({ from_date: localDay(startDate), to_date: localDay(endDate) }))
              }
            />
          </View>
        )}
      </MoleculeScreen>
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission && isInFront} />
    </>
  );
}

const styles = StyleSheet.create({
  note: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.grayBackground },
  block: { padding: 16, borderBottomWidth: 8, borderBottomColor: themeColors.gray2 },
  choice: { minHeight: 44, alignItems: 'center' },
  // Each field leaves room for an error below it.
  fields: { paddingBottom: 0 },
  dates: { gap: 12, borderBottomWidth: 0 },
});

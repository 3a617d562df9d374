/*
 * Shows one report as a table and offers new dates, starring and export. The outer component turns
 * the route params into a complete selection, filling in defaults when the report was opened
 * without choices, and mounts a new inner view for each opening. The inner view hands that
 * selection to useReport, which supplies the rows, the failure and the date ranges. Going back, or
 * pressing the panel of choices, leads to the filter screen with the report and its dates.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { DateRangePicker } from '@/components/DateRangePicker';
import { GrantPermissionDrawer, PermissionType } from '@/components/GrantPermissionDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { lastDays } from '@/core/hooks/useToday';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { localDay, toTitleCase } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { exportOptions } from './exportOptions';
import { MoleculeButtonMenu } from './MoleculeButtonMenu';
import { ReportDropdownFilterActions } from './reportFilters';
import { ReportTable } from './table/ReportTable';
import { kindsOf, NO_VIEW_BY, type ReportSelection } from './selection';
import { StarButton } from './StarButton';
import { usePressStar, useStars } from './stars';
import { useReport } from './useReport';
import { useReportExport } from './useReportExport';

/** One report as a table, with what can be made of it. */
export function ScrBusinessReportView() {
  const params = useParams<'ScrBusinessReportView'>();
  const opening = useOpening(params);
  // The catalogue opens reports without any choice directly.
  const [opened, setOpened] = useState<{ opening?: number; selection?: ReportSelection }>({});
  // Sets state during render on purpose: React renders again at once with the new selection,
  // before the old report can be drawn for the new opening. The comparison ends the loop, because
  // the next pass finds both values equal.
  if (opened.opening !== opening) {
    const { selected_report: report, ...choices } = params ?? {};
    // Used for whatever the params do not bring. A report opened with selected_report alone gets
    // the range of lastDays with 3 and 'month', no grouping and no picks; coming from the filter
    // screen, all of these are replaced.
    const standard = {
      selected_date_range: lastDays(localDay(), 3, 'month'),
      selected_report_option: NO_VIEW_BY,
      selected_report_dropdown_filter: {},
    };
    // The order of the spreads matters: choices must follow the defaults to win over them. A key
    // that is present but undefined would win too, so callers should leave out what they do not
    // set. Without a report the selection stays undefined and nothing is drawn.
    setOpened({ opening, selection: report && { ...standard, ...choices, selected_report: report } });
  }
  // The key discards the old view with its range and rows when the params open the screen anew.
  return opened.selection ? <ReportView key={opening} given={opened.selection} /> : null;
}

/**
 * Short month name, two-digit day and full year. The date bar uses it for both its text and its
 * spoken label, so the two agree.
 */
const shownDay = (day: string) => dayjs(day).format('MMM DD, YYYY');

/**
 * Rows take precedence: once something is shown, a failure is not drawn in the table area. The
 * try-again block appears only when there is a failure and nothing to show, and with neither the
 * area stays blank.
 */
function ReportView({ given }: { given: ReportSelection }) {
  const { selected_report: report, selected_report_option: viewBy, selected_report_dropdown_filter: picks } = given;
  const texts = ovStrings.more.businessReport;
  const { height } = useDrawArea();
  // Three ranges are in play. range is what the date bar and the date picker display, wanted is
  // what the filter screen receives, and shown.range belongs to the reply on screen. Export uses
  // the last one together with shown.reply, so the dates and the data of a file match.
  const { shown, failure, isSlow, range, wanted, chooseRange, reload } = useReport(given);
  const [isExporting, exportReport] = useReportExport();
  // The picker is mounted only while this is true, so each time it opens it starts from the
  // current range.
  const [isPickingDates, setIsPickingDates] = useState(false);
  const isStarred = useStars();
  const pressStar = usePressStar();
  const needsPermission = useAppSelector((state) => state.application.showGrantPermissionDrawer);
  // Counts once per mount, and a new opening mounts again. void keeps the effect from returning a
  // value, which React would take for a cleanup function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Reports_ViewReport_Viewed), []);

  // The report is sent along because the filter screen may not have been opened before and draws
  // nothing without one. Dates are left undefined for a report without a date filter, so that the
  // filter screen keeps its own.
  const openFilters = () =>
    openRoute(MoreScreens.ScrBusinessReportFilter, {
      selected_report: report,
      selected_date_range: report.is_report_date_filter ? wanted : undefined,
    });
  // Leads to the filters even when the catalogue opened the report directly.
  const goBack = useBackStep(() => {
    openFilters();
    return true;
  });
  // Starring here also reads the report again; the filter screen only calls pressStar.
  const star = async () => {
    reload();
    await pressStar(report);
  };

  // Tells data apart from mere headings, since shown.rows can hold title rows while the reply has
  // neither accordion nor data. With one title row and an empty data list this is false: the table
  // still draws the title, "No Data" lies over it and the export menu is absent.
  const hasRows = Boolean(shown?.reply.accordion?.length || shown?.reply.data?.length);
  return (
    <>
      <MoleculeScreen
        title={toTitleCase(report.report_name)}
        helpSection={false}
        rightComponent={<StarButton isStarred={isStarred(report)} onPress={() => void star()} />}
        onBackPress={goBack}
        isLoading={isSlow || isExporting}
      >
        {viewBy.report_view_by_name ? (
          <AtomPressable onPress={openFilters} style={styles.panel}>
            <View style={styles.choices}>
              <Choice label={texts.type} value={toTitleCase(viewBy.report_view_by_alias)} />
              {kindsOf(given).map((kind) => (
                <Choice key={kind} label={`${ReportDropdownFilterActions[kind].report_view_label}:`} value={picks[kind]?.label} />
              ))}
            </View>
            <RowArrow />
          </AtomPressable>
        ) : null}
        {report.only_downloadable && (
          <View style={styles.note}>
            <AtomText text={texts.click_to_download} textAlign="center" />
          </View>
        )}
        <View style={styles.table}>
          {shown ? (
            shown.rows.length > 0 ? (
              <ReportTable rows={shown.rows} />
            ) : (
              <View style={[styles.empty, { minHeight: 0.3 * height }]}>
                <AtomText text="No Data" />
              </View>
            )
          ) : failure !== undefined ? (
            <MoleculeTryAgain message={failure} onTryAgain={reload} />
          ) : null}
          {shown && shown.rows.length > 0 && !hasRows && (
            <View style={styles.belowTitles}>
              <AtomText text="No Data" />
            </View>
          )}
        </View>
        {report.is_report_date_filter && (
          <AtomPressable
            aria-label={`Dates: ${shownDay(range.from_date)} to ${shownDay(range.to_date)}`}
            onPress={() => setIsPickingDates(true)}
            style={styles.dates}
          >
            <CalendarDays size={20} color={themeColors.secondary} />
            <AtomText
              text={`${shownDay(range.from_date)} - ${shownDay(range.to_date)}`}
              theme="headline_4"
              customStyles={styles.days}
            />
            <RowArrow />
          </AtomPressable>
        )}
        {shown && hasRows && (
          <MoleculeButtonMenu
            position={{ right: 16, bottom: report.is_report_date_filter ? 80 : 52 }}
            menuStyles={styles.menu}
            options={exportOptions}
            show_csv_option={report.has_dedicated_excel_api === false}
            onOptionClicked={(id, type) => exportReport({ ...given, selected_date_range: shown.range }, shown.reply, id, type)}
          />
        )}
      </MoleculeScreen>
      {isPickingDates && (
        <DateRangePicker
          visible
          selectedDateRange={range}
          onClose={() => setIsPickingDates(false)}
          onChangeDate={({ startDate, endDate }) => {
            setIsPickingDates(false);
            // The range is kept as day strings, so both ends are converted before they are handed
            // on.
            chooseRange({ from_date: localDay(startDate), to_date: localDay(endDate) });
          }}
        />
      )}
      <GrantPermissionDrawer permissionType={PermissionType.photos_and_videos} isModalVisible={needsPermission} />
    </>
  );
}

/**
 * The value is optional because a kind can be listed without a pick for it.
 */
const Choice = ({ label, value }: { label: string; value?: string }) => (
  <View style={styles.choice}>
    <AtomText text={label} theme="headline_4" customStyles={styles.label} />
    <AtomText text={value} theme="headline_4" customStyles={styles.value} />
  </View>
);

/**
 * belowTitles floats over the table and ignores touches, so the table beneath still receives them.
 * The date bar is 56 high, which is why the export menu moves from 52 to 80 when the bar is
 * present. The empty area takes at least 0.3 of the drawing height, for example 240 of 800.
 */
const styles = StyleSheet.create({
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray5,
  },
  choices: { flex: 1, gap: 2 },
  choice: { flexDirection: 'row', gap: 8 },
  label: { color: themeColors.gray4 },
  value: { flex: 1, fontFamily: themeFontFamily.medium },
  note: { minHeight: 300, alignItems: 'center', justifyContent: 'center', padding: 16 },
  table: { flex: 1 },
  empty: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  belowTitles: { position: 'absolute', top: '40%', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  dates: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    backgroundColor: themeColors.light,
    boxShadow: `0 -2px 10px ${themeColors.translucentPrimary}`,
  },
  days: { flex: 1 },
  menu: { width: 210 },
});

/*
 * Lists reports as rows with a star on the left and a pressable description on the right. A press
 * on the star goes up to the owner through onStar, while useStars tells which stars to fill. A
 * press on the description goes to openReport, which records the event and picks the next screen
 * from what the report lets the user choose.
 */
import { FlatList, StyleSheet, View } from 'react-native';

import type { ReportDescriptor } from '@/api/reports';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { themeColors, themeFontFamily } from '@/core/theme';
import { toTitleCase } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { businessReportsChipColor } from './chipColor';
import { StarButton } from './StarButton';
import { useStars } from './stars';

/**
 * The starred flag does three things: it fills each star without asking useStars, shows the
 * category chips, and travels along to the filter screen.
 */
type Props = {
  reports: ReportDescriptor[];
  /** All of them are, and each names its category. */
  is_starred_reports?: boolean;
  /**
   * The list changes nothing itself; the owner has to carry out the starring.
   */
  onStar: (report: ReportDescriptor) => void;
};

/**
 * The starred flag reaches only the filter screen; the direct way to the report drops it.
 */
function openReport(report: ReportDescriptor, is_from_starred_section?: boolean) {
  // Not awaited, so navigation does not wait for the tracking.
  void trackMarketingEvent(MarketingEvent.Reports_ViewReport_Selected);
  // One kind of choice is enough. Without a date filter, with report_filters empty and two entries
  // in report_view_by, this yields 2, which is truthy, so the filter screen opens. Empty or absent
  // lists count as no choice.
  const hasChoices = report.is_report_date_filter || report.report_filters?.length || report.report_view_by?.length;
  if (hasChoices) rootNavigate(MoreScreens.ScrBusinessReportFilter, { selected_report: report, is_from_starred_section });
  else rootNavigate(MoreScreens.ScrBusinessReportView, { selected_report: report });
}

/** The reports of one category, or the starred ones of all. */
export function BusinessReportsList({ reports, is_starred_reports, onStar }: Props) {
  // Returns a function that is asked per report while the rows are drawn.
  const isStarred = useStars();
  return (
    <FlatList
      data={reports}
      keyExtractor={({ report_id }) => String(report_id)}
      renderItem={({ item }) => {
        // Within a category tab the name would be the same on each row, so the chip appears only
        // among the starred ones, where categories mix.
        const category = is_starred_reports ? item.report_category_name : undefined;
        // The star and the description are siblings, not nested, so pressing the star does not
        // open the report as well.
        return (
          <View style={styles.card}>
            <View style={styles.star}>
              <StarButton
                isStarred={is_starred_reports || isStarred(item)}
                name={item.report_name}
                onPress={() => onStar(item)}
              />
            </View>
            <AtomPressable onPress={() => openReport(item, is_starred_reports)} style={styles.report}>
              <View style={styles.texts}>
                <AtomText text={item.report_name} fontProperty={ROW_FONT} customStyles={styles.name} />
                <AtomText text={item.report_desc} theme="headline_5" />
                {category ? (
                  <View style={[styles.chip, { backgroundColor: businessReportsChipColor(category.toLowerCase()) }]}>
                    <AtomText text={toTitleCase(category)} theme="headline_5" customStyles={styles.category} />
                  </View>
                ) : null}
              </View>
              <RowArrow />
            </AtomPressable>
          </View>
        );
      }}
    />
  );
}

/**
 * The star column has a fixed width, so the names line up; alignSelf keeps the chip as narrow as
 * its text.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  star: { width: 56, alignItems: 'center', justifyContent: 'center' },
  report: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 12, paddingRight: 16 },
  texts: { flex: 1, gap: 2 },
  // Short names such as HSN keep their capitals.
  name: { textTransform: 'capitalize' },
  chip: {
    alignSelf: 'flex-start',
    minHeight: 20,
    marginTop: 4,
    paddingHorizontal: 11,
    borderRadius: 6,
    justifyContent: 'center',
  },
  category: { color: themeColors.light, fontFamily: themeFontFamily.medium },
});

import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getDashboardSummary, type DashboardFigures } from '@/api/dashboard';
import { AtomText, LINK_FONT } from '@/components/AtomText';
import { MoleculeChips } from '@/components/MoleculeChips';
import { amountSize } from '@/core/amountSize';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { hideMessage } from '@/core/messages';
import { fetchBusinessUserPermissions } from '@/core/session';
import { INR, readAmount } from '@/core/values';
import { backToHere, navigateToStackThenPage } from '@/navigation/navigation';
import { HomeScreens, RootStack } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { CardDashboardMetric } from './CardDashboardMetric';
import { inTurn } from './inTurn';
import { metrics, periods, type Metric } from './metrics';

/** Reads what the user may do, before everything else that the home screen asks for. */
function useRights(isFocused: boolean) {
  const userId = useAppSelector((state) => state.business.business_user.business_user_id);
  const [hasFailed, setHasFailed] = useState(false);
  const read = () =>
    void inTurn(fetchBusinessUserPermissions, { isUrgent: true }).then(
      (reply) => reply && setHasFailed(reply.statusCode !== 200),
    );
  const refresh = useEffectEvent(read);
  useEffect(() => {
    // Behind other screens a change of business may be under way, whose user the old token does not know.
    if (isFocused && userId) refresh();
  }, [isFocused, userId]);
  const readAgain = () => {
    setHasFailed(false);
    read();
  };
  return { hasFailed, readAgain };
}

/** How the shop stands: its figures for a period, each with the list behind it. */
export function DataMetricsComponent({ isFocused, day }: { isFocused: boolean; day?: string }) {
  const rights = useRights(isFocused);
  const permissions = useAppSelector((state) => state.userPermissions?.user_permissions_object);
  const role = useAppSelector((state) => Number(state.business.business.business_user_role_id));
  const [range, setRange] = useState(periods[0]);
  // Amounts stand only under the period for which they were asked.
  const [shown, setShown] = useState<{ days: string; figures?: DashboardFigures; hasFailed?: boolean }>();
  const days = `${day} ${range.id}`;
  const { ask } = useNewestReply();
  const { width } = useDrawArea();
  // Before the permissions are known an employee would see the turnover.
  const isKnown = Object.keys(permissions ?? {}).length > 0;
  const mayView = isKnown && permissions?.dashboard_view !== false;

  const load = () =>
    void ask(
      inTurn(() => getDashboardSummary(range.data_key), { isUrgent: true }),
      (reply) => {
        if (reply?.statusCode === 200) setShown({ days, figures: reply.data.dashboard_data ?? {} });
        // Nobody waits for what the back end cannot do yet.
        else setShown((last) => (last?.days === days ? last : { days, hasFailed: reply?.statusCode !== 404 }));
      },
    );
  const refresh = useEffectEvent(load);
  useEffect(() => {
    if (isFocused && mayView) refresh();
  }, [isFocused, mayView, days]);
  // An employee, whose rights are still on their way, would see what is not for him.
  if (isKnown ? !mayView : !rights.hasFailed) return null;

  const current = shown?.days === days ? shown : undefined;
  const hasFailed = isKnown ? current?.hasFailed : rights.hasFailed;
  const figureOf = ({ key }: Metric) => (current?.figures ? readAmount(current.figures[key] ?? 0) : null);
  // Two cards stand side by side; the longest amount decides for all.
  const padding = width < 360 ? 8 : 12;
  const room = (width - 2 * 16 - 8) / 2 - 2 * (padding + 1);
  const fontSize = Math.min(...metrics.map((metric) => amountSize(INR(figureOf(metric) ?? 0) ?? '', room, 16)));
  const open = ({ stack, screen, hasPeriod }: Metric) =>
    navigateToStackThenPage(stack, screen, false, {
      fromScreen: HomeScreens.ScrHome,
      ...(hasPeriod && { range }),
      ...(stack === RootStack.MoreStack && backToHere()),
    });
  return (
    <View style={styles.section}>
      <MoleculeChips
        chips={periods}
        selected={range.id}
        onSelect={(id) => setRange(periods.find((period) => period.id === id)!)}
      />
      {hasFailed && (
        <View style={styles.failed}>
          <AtomText text="The figures could not be loaded" fontProperty={{ fontTheme: 'headline_5' }} />
          <AtomText
            text="Try Again"
            fontProperty={LINK_FONT}
            onPress={() => {
              hideMessage();
              setShown(undefined);
              if (isKnown) load();
              else rights.readAgain();
            }}
          />
        </View>
      )}
      <View style={styles.grid}>
        {metrics
          .filter(({ isHiddenForEmployee }) => !(isHiddenForEmployee && role === UserRole.employee))
          .filter(({ permission }) => !permission || permissions?.[permission] !== false)
          .map((metric) => {
            const value = figureOf(metric);
            return (
              <CardDashboardMetric
                key={metric.key}
                title={metric.title}
                value={value}
                fontSize={fontSize}
                padding={padding}
                isLoading={!current && !hasFailed}
                tint={metric.tint(value ?? 0)}
                onPressed={() => open(metric)}
              />
            );
          })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 10 },
  failed: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 16 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16 },
});

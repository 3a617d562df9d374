import { useEffect, useEffectEvent, useState, type ReactElement } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import type { AppHeaderProps } from '@/components/AppHeader';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import type { SortEntry } from '@/core/filters';
import { useCollapseOnScroll } from '@/core/hooks/useCollapseOnScroll';
import { useLateFocus } from '@/core/hooks/useLateFocus';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { themeColors } from '@/core/theme';
import { HomeScreens } from '@/navigation/routes';
import type { ParamsByRoute, RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

import { hasPeriod } from './periods';
import { SectionViewByDate } from './SectionViewByDate';

// What lists have in common lies in this folder: `PartyList` with balances, `SectionViewByDate` with days, `DraftList`, and
// `FilterSheet` for the filters that the back end offers.

type Params = ParamsByRoute['ScrViewSales' | 'ScrViewPurchases'];

export type PartyTab = {
  /** How many bills were begun and never saved, once that is known. */
  drafts?: number;
  initialSort?: SortEntry;
  parentFocused: boolean;
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
};

type Props = Pick<AppHeaderProps, 'title' | 'page_name' | 'watch_video_title'> & {
  type: 'Sale' | 'Purchase';
  partyLabel: string;
  byDateLabel: string;
  /** How many parties there are. Not every trade tells of a failure. */
  loadCount: () => Promise<{ count?: number; failure?: string }>;
  /** The route that returns to the days from one of them. */
  dayScreen: RouteName;
  buttonText: string;
  onButtonPress: () => void;
  renderParties: (tab: PartyTab) => ReactElement;
};

const trades = {
  Sale: { landed: MarketingEvent.Sale_ViewSales_Landed, drafts: 'sale_draft_count', balance: 'total_net' },
  Purchase: {
    landed: MarketingEvent.Purchase_ViewPurchases_Landed,
    drafts: 'purchase_draft_count',
    balance: 'distributor_balance',
  },
} as const;

/** When the user comes from the home screen's dues. */
const balanceSort = (type: Props['type'], params: Params): SortEntry | undefined =>
  params.fromScreen === HomeScreens.ScrHome
    ? { sort_alias: 'Balance - High to Low', sort_by: trades[type].balance, sort_order: 'desc', is_selected: true }
    : undefined;

/** The first screen of selling or buying: whom the business deals with, what happened day by day, and a new bill. */
export function TradeHome({ type, ...props }: Props) {
  const params = useParams<'ScrViewSales' | 'ScrViewPurchases'>();
  const parentFocused = useLateFocus();
  const { isCollapsed, onScroll, expand } = useCollapseOnScroll();
  const [count, setCount] = useState(0);
  const { ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const drafts = useAppSelector((state) => state.application.draft_counts?.[trades[type].drafts]);

  const land = useEffectEvent(() => void trackMarketingEvent(trades[type].landed));
  useEffect(() => land(), []);

  const startsByDate = hasPeriod(params.range) || params.fromScreen === props.dayScreen;
  const [taken, setTaken] = useState(params);
  const [tab, setTab] = useState<'party' | 'date'>(startsByDate ? 'date' : 'party');
  const [initialSort, setInitialSort] = useState(() => balanceSort(type, params));
  const [isSortForNextVisit, setIsSortForNextVisit] = useState(false);
  // The order goes with the visit for which it was asked. Without this every later one would begin with it.
  const [wasFocused, setWasFocused] = useState(parentFocused);
  if (wasFocused !== parentFocused) {
    setWasFocused(parentFocused);
    if (parentFocused) setIsSortForNextVisit(false);
    else if (!isSortForNextVisit) setInitialSort(undefined);
  }
  // Below the above, for they can come in the same moment. Parameters count once; a plain return keeps the tab.
  if (taken !== params) {
    setTaken(params);
    if (startsByDate) setTab('date');
    else if (params.fromScreen === HomeScreens.ScrHome) setTab('party');
    setInitialSort(balanceSort(type, params));
    setIsSortForNextVisit(true);
  }

  const visit = useEffectEvent(() => {
    expand();
    void ask(props.loadCount(), (loaded) => {
      if (loaded.count !== undefined) setCount(loaded.count);
      if (loaded.failure) showOwnFailure(loaded.failure);
    });
  });
  useEffect(() => {
    if (parentFocused) visit();
  }, [parentFocused]);

  return (
    <MoleculeScreen
      title={props.title}
      theme="Primary"
      noBackIcon
      helpSection={false}
      page_name={props.page_name}
      watch_video_title={props.watch_video_title}
    >
      <MoleculeTabs
        tabs={[
          { id: 'party', label: props.partyLabel, count: count > 0 ? count : undefined },
          { id: 'date', label: props.byDateLabel },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      <MoleculeCollapseButton
        ButtonImage={<Plus size={24} color={themeColors.light} />}
        button_text={props.buttonText}
        is_collapsed={isCollapsed}
        onPress={props.onButtonPress}
      />
      <MoleculeTabPanels ids={['party', 'date']} selected={tab} onSelect={setTab}>
        {(id) =>
          id === 'party' ? (
            props.renderParties({ drafts, initialSort, parentFocused, onScroll })
          ) : (
            <SectionViewByDate type={type} drafts={drafts} params={params} onScroll={onScroll} />
          )
        }
      </MoleculeTabPanels>
    </MoleculeScreen>
  );
}

/*
 * Shows the question categories as tabs with one list of questions per tab. The categories are
 * loaded once for the screen, while each panel's list does its own loading. The tab bar and the
 * panels share one selected id, so a choice in either moves both. A link in the title bar opens
 * the contact drawer, and a round button leads to the search, telling it to come back here.
 */
import { useEffect, useState } from 'react';
import Search from 'lucide-react-native/icons/search';

import { getFaqCategories } from '@/api/faqs';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { RoundButton } from '@/components/RoundButton';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { DrawerHelpSupport } from './DrawerHelpSupport';
import { FaqsList } from './FaqsList';

/** Questions and answers by category, the search among them, and the ways to a person. */
export function ScrHelpAndSupportList() {
  const params = useParams<'ScrHelpAndSupportList'>();
  const [isContactOpen, setIsContactOpen] = useState(false);
  // Empty until a tab is chosen, since the ids are not known before the load.
  const [selected, setSelected] = useState<number>();
  const { data, failure, isSlow, tryAgain } = useLoaded(getFaqCategories, null);
  // The empty dependency list reports the visit once per mount. The void matters: React would take
  // any other returned value for a clean-up function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.More_HelpAndSupport_Landed), []);
  // Goes to the screen named in the parameters, or else to the More screen. The same step serves
  // the arrow in the title bar.
  const stepBack = useBackStep(() => {
    openRoute(params.toScreen || MoreScreens.ScrMore);
    return true;
  });

  // Two categories may have one name: their ids tell them apart.
  const categories = (data?.categories ?? []).map((category, index) => ({
    category,
    id: category.faq_category_id ?? -index,
    label: category.faq_category_name ?? '',
  }));
  // Falls back to the first category when nothing is chosen or the chosen id is no longer in the
  // list: with ids 4, 7 and 9, no choice opens 4. It is undefined for an empty list, and then no
  // tabs are drawn. A category without an id is known by its negated position, such as -2 for the
  // third, and its panel shows the empty notice.
  const open = categories.find(({ id }) => id === selected) ?? categories[0];

  // The panels get their ids from the same array in which each category is looked up again, so
  // that lookup finds its entry.
  return (
    <MoleculeScreen
      title={ovStrings.more.help_and_support}
      theme="Primary"
      helpSection={false}
      rightComponent={<AtomText text="Contact us" theme="link" onPress={() => setIsContactOpen(true)} />}
      onBackPress={stepBack}
      isLoading={isSlow && !data}
    >
      <RoundButton
        label={ovStrings.more.helpAndSupport.search_anything}
        icon={Search}
        onPress={() => openRoute(MoreScreens.ScrHelpAndSupportSearch, { fromScreen: MoreScreens.ScrHelpAndSupportList })}
      />
      {failure !== undefined && !data && <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
      {open && (
        <>
          <MoleculeTabs tabs={categories} selected={open.id} onSelect={setSelected} />
          <MoleculeTabPanels ids={categories.map(({ id }) => id)} selected={open.id} onSelect={setSelected}>
            {(id) => <FaqsList category={categories.find((tab) => tab.id === id)!.category} />}
          </MoleculeTabPanels>
        </>
      )}
      <DrawerHelpSupport isModalVisible={isContactOpen} onCloseModal={() => setIsContactOpen(false)} />
    </MoleculeScreen>
  );
}

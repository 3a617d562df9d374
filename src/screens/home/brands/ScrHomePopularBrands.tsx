/*
 * Shows one brand's products as a searchable, filterable list that loads page by page. Search
 * text, filter and sort order make up one query, which usePagedList turns into requests. The
 * replies pass through the cart marks on their way in, and the rows get those marks again when
 * drawn, so a product added from a card or from the details shows as being in the cart without a
 * new request. The brand comes from the route, the heading figures from the reply.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import { getPopularStockFilters, getPopularStocks, type PopularProduct } from '@/api/popularStocks';
import type { Product } from '@/api/stock';
import { AtomText } from '@/components/AtomText';
import { NOTHING_APPLIED, PartiesFiltersModal } from '@/components/lists/PartiesFiltersModal';
import { SearchWithFilter } from '@/components/lists/SearchWithFilter';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import type { Filters } from '@/core/filters';
import { useCartMarks } from '@/core/hooks/useCartMarks';
import { usePagedList } from '@/core/hooks/usePagedList';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { toTitleCase } from '@/core/values';
import { StockMiniDetails } from '@/screens/stock';

import { PopularProductCard } from './PopularProductCard';

const { dashboard } = ovStrings;

/** The choices come as a plain list, which stands here as a group without a name. */
async function loadFilters() {
  // The rest of the reply, such as its status, is passed on untouched; only data is rebuilt in the
  // shape the filter window takes.
  const { data, ...reply } = await getPopularStockFilters();
  // Missing lists become empty ones. There is exactly one group, which is why the query below
  // looks at groups[0] alone.
  const filters: Filters = {
    groups: [{ filter_alias: '', filter_options: data.generic_filters ?? [] }],
    sorts: data.sort_filters ?? [],
  };
  return { ...reply, data: filters };
}

/** The products of one brand, with what they cost and whether the shop has them. */
export function ScrHomePopularBrands() {
  const { brand } = useParams<'ScrHomePopularBrands'>();
  const isFocused = useScreenFocus();
  const [searchText, setSearchText] = useState('');
  // Holds what was last applied, not what is being ticked in the open window: it changes only
  // through onApply.
  const [applied, setApplied] = useState(NOTHING_APPLIED);
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  // The product whose details are open; undefined means that none are.
  const [opened, setOpened] = useState<Product>();
  const cart = useCartMarks();

  // Only the first selected option is sent. When nothing is selected, or no group exists yet, the
  // stock filter is an empty object.
  const query = {
    medicine_company_id: brand.medicine_company_id,
    search_text: searchText,
    stock_filter: applied.groups[0]?.filter_options?.find(({ is_selected }) => is_selected) ?? {},
    sort_filter: applied.sort,
  };
  // The query arrives as an argument, so a page is asked for with the values the list hands over
  // and not with those of a later render.
  const list = usePagedList(async (asked: typeof query, page_no) => {
    // The second function tells the cart marks where the products lie in the reply.
    const { data, ...reply } = await cart.load(
      () => getPopularStocks({ ...asked, page_no }),
      (reply) => reply.data.popular_stocks,
    );
    // rows and head are the names this screen reads from the list: head carries the brand's name
    // and product count.
    return { ...reply, rows: data.popular_stocks, head: data.company_stats };
  }, query);
  // Undefined until a reply has brought the head. A count of 0 is shown, a negative one is not.
  const count = list.head?.product_count;

  return (
    <MoleculeScreen title={dashboard.popular_brands} helpSection={false}>
      <View style={styles.company}>
        <Image source={{ uri: brand.medicine_company_image_url }} resizeMode="contain" alt="" style={styles.logo} />
        <View style={styles.texts}>
          <AtomText role="heading" text={toTitleCase(list.head?.medicine_company_name)} numberOfLines={2} theme="headline_3" />
          {count !== undefined && count >= 0 && <AtomText text={`${count} ${dashboard.products}`} theme="headline_5" />}
        </View>
      </View>
      <SearchWithFilter
        placeholder={`${dashboard.search_product_for} ${toTitleCase(brand.company_name)}`}
        value={searchText}
        onTypeComplete={setSearchText}
        isFiltered={applied.isApplied}
        onOpenFilter={() => setIsFilterOpen(true)}
      />
      <MoleculePagedList
        list={{ ...list, rows: cart.withMarks(list.rows) }}
        keyOf={({ medicine_id }) => medicine_id ?? 0}
        renderRow={(product: PopularProduct) => (
          <PopularProductCard product={product} onOpen={setOpened} onAdded={cart.markInCart} />
        )}
        emptyText={dashboard.no_product_found}
        emptyIcon={Package}
      />
      <PartiesFiltersModal
        isModalVisible={isFilterOpen && isFocused}
        onCloseModal={() => setIsFilterOpen(false)}
        load={loadFilters}
        parentFocused
        onApply={setApplied}
      />
      {opened && (
        <StockMiniDetails
          visible
          stockDetail={opened}
          onClose={() => setOpened(undefined)}
          onAddedToCart={() => cart.markInCart(opened)}
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * The texts take the width beside the logo, so a long brand name wraps to its two lines there.
 */
const styles = StyleSheet.create({
  company: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  logo: { width: 56, height: 56, borderWidth: 1, borderColor: themeColors.gray2, borderRadius: 12 },
  texts: { flex: 1 },
});

import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';

import { SearchList, type SearchListProps } from './SearchList';

type Props<Row> = Partial<DrawerProps> & SearchListProps<Row>;

/** A drawer in which one entry of a long list is searched and picked. */
export const SearchDrawer = <Row,>(props: Props<Row>) => (
  <MoleculeBottomDrawer isModalVisible hasOwnScroll {...props}>
    <SearchList {...props} />
  </MoleculeBottomDrawer>
);

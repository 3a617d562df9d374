/*
 * Lets the user pick a sales route, keep the list of routes, or take the customer off his route.
 * Up to three drawers follow one another: the list, the editor of a route, and the list of areas
 * opened from that editor. A picked area goes only into the editor's draft and is sent together
 * with the route. Whether by the button or because his route was deleted, the owner learns through
 * onTakeOff that the customer is on none.
 */
import { useState } from 'react';
import ChevronDown from 'lucide-react-native/icons/chevron-down';

import { getSalesRoutes, syncSalesRoute, type SalesRoute } from '@/api/customers';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useForm } from '@/core/hooks/useForm';
import { themeColors } from '@/core/theme';
import type { Identifier } from '@/store/types';

import { DrawerOfNames } from './DrawerOfNames';
import { DrawerSearchArea } from './DrawerSearchArea';
import { EditorDrawer } from './EditorDrawer';

/** What of a route is saved. */
const sentOf = ({ route_name, area_name, area_id, route_id, as_read }: SalesRoute): SalesRoute => ({
  route_name,
  area_name,
  area_id,
  route_id,
  as_read,
});

type Props = DrawerProps & {
  /** Gets the route whole; the drawer stays until its owner closes it. */
  onSelectSalesRoute: (route: SalesRoute) => void;
  /** The one that the customer is on. */
  route_id?: Identifier | null;
  /** He is on none any more. */
  onTakeOff: () => void;
};

/** Picks the route on which a distributor's customer is supplied. */
export const DrawerSelectSalesRoute = ({ onSelectSalesRoute, route_id, onTakeOff, ...drawer }: Props) => (
  <DrawerOfNames
    {...drawer}
    modalTitle="Select Sales Routes"
    searchTitle="Search Sales Route"
    placeholder="Type here to Search Routes"
    isCapitalizedInput
    load={getSalesRoutes}
    remove={(route) => syncSalesRoute({ ...sentOf(route), is_delete: true })}
    removeQuestion="Are you sure you want to delete this Sales Route"
    keyOf={({ route_id }) => String(route_id)}
    nameOf={({ route_name }) => route_name}
    detailOf={({ area_name }) => area_name}
    onPick={onSelectSalesRoute}
    onRemoved={(route) => {
      // Only the loss of the customer's own route concerns the owner. Both ids are compared as
      // text, so that 7 and "7" count as the same route.
      if (String(route.route_id) === String(route_id)) onTakeOff();
    }}
    takeOff={
      route_id
        ? {
            title: 'No Route',
            // Here the drawer closes itself, unlike after a pick. The button is there only while
            // the customer has a route.
            onPress: () => {
              onTakeOff();
              drawer.onCloseModal?.();
            },
          }
        : undefined
    }
    createTitle="Create New Route"
    renderEditor={(route, onClose) => <DrawerCreateNewSalesRoute sales_route_details={route} onCloseModal={onClose} />}
  />
);

type EditorProps = { sales_route_details?: SalesRoute; onCloseModal: () => void };

function DrawerCreateNewSalesRoute({ sales_route_details, onCloseModal }: EditorProps) {
  // The draft starts with the whole row, or empty for a new route; sentOf cuts it down to the
  // saved fields when it is sent.
  const { form: route, change, field } = useForm<SalesRoute>(sales_route_details ?? {});
  // Used only for a draft without a route_id. A route that has one goes straight to
  // syncSalesRoute.
  const addOnce = useDeed({
    kind: 'sales route',
    lineOf: ({ route_name }) => `Route ${route_name}`,
    add: syncSalesRoute,
    // The empty text keeps a search from narrowing the list, so the route is found by its id
    // alone.
    read: ({ route_id }) => readAmong(getSalesRoutes(''), { route_id }),
    // The saved id has to follow the spread: `typed` comes from sentOf and carries a route_id key
    // that is undefined, which would otherwise overwrite it.
    change: ({ route_id }, typed) => syncSalesRoute({ ...typed, route_id }),
  });
  // While true, the area list takes the place of the editor. The draft lives in this component, so
  // a route name already typed is still there afterwards.
  const [isPickingArea, setIsPickingArea] = useState(false);
  // The area field gets no handler for text. It shows the area_name of the draft, and a press
  // opens the area list, so the name and its id change only together.
  return (
    <>
      <EditorDrawer
        isModalVisible={!isPickingArea}
        modalTitle="Create New Sales Route"
        onCloseModal={onCloseModal}
        save={() => (route.route_id ? syncSalesRoute : addOnce)(sentOf(route))}
      >
        <AtomTextGroupInput
          componentTitle="Sales Route"
          inpPlaceholder="Enter Sales Route here..."
          inpKeyboardType="default"
          isAutoFocus
          {...field('route_name')}
        />
        <AtomTextGroupInput
          componentTitle="Sales Area or Territory"
          inpPlaceholder="Type or Press Space to Select"
          isKeyboardOpenOnClick
          rightIcon={<ChevronDown size={24} color={themeColors.dark} />}
          inpValue={route.area_name}
          onPress={() => setIsPickingArea(true)}
        />
      </EditorDrawer>
      {isPickingArea && (
        <DrawerSearchArea
          isModalVisible
          onCloseModal={() => setIsPickingArea(false)}
          onAreaSelected={({ area_id, area_name }) => {
            // A new area has no id yet, and must not get that of the former one.
            change({ area_id, area_name });
            // The area list does not close after a pick, so it is done here, and this brings the
            // editor back as well. Closing the list without a pick leaves the draft's area as it
            // was.
            setIsPickingArea(false);
          }}
        />
      )}
    </>
  );
}

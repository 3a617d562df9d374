/*
 * Lists, creates, changes and deletes the sales routes and sales areas of a business, each route
 * lying in one area. `routeForm` and `areaForm` describe the fields and find the present record,
 * and serve both the lists, through `withAsRead`, and the saving, through `savesFields`. A saving
 * handler first checks that the id belongs to the business, because its later statements go by id
 * alone, and then that the name is free. Saving a route can create its area on the way.
 */
import { savesFields, withAsRead, type Form } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, emptyOr, filledText, nullable, text, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

/**
 * `kind` becomes part of table and column names, which SQL cannot take as parameters; its type
 * allows just the two words.
 */
const refuseTaken = (records: Records, kind: 'area' | 'route', business_id: number, name: string, id: number | null) => {
  // `IS NOT` also works with null: a new record is compared with every name, whereas `<>` would
  // then match no row. With an id the record itself is left out, so it can be saved under its own
  // name.
  const isTaken = records.row(
    `SELECT 1 FROM sales_${kind}s WHERE business_id = ? AND ${kind}_name = ? AND ${kind}_id IS NOT ?`,
    business_id,
    name,
    id,
  );
  if (isTaken) throw new Refusal(`There is a sales ${kind} of this name already`);
};

const refuseUnknown = (records: Records, kind: 'area' | 'route', business_id: number, id: number) => {
  // An id of another business is refused with the same words as a deleted one.
  if (!records.row(`SELECT 1 FROM sales_${kind}s WHERE ${kind}_id = ? AND business_id = ?`, id, business_id)) {
    throw new Refusal(`This sales ${kind} does not exist any more`);
  }
};

/** Without an id the area of this name, which is created if there is none. */
function findArea(records: Records, business_id: number, area_id: number | null, area_name: string) {
  // A given id wins: the name sent along is then neither compared nor saved.
  if (area_id !== null) {
    refuseUnknown(records, 'area', business_id, area_id);
    return area_id;
  }
  const found = records.row<{ area_id: number }>(
    'SELECT area_id FROM sales_areas WHERE business_id = ? AND area_name = ?',
    business_id,
    area_name,
  );
  return found?.area_id ?? records.insert('sales_areas', { business_id, area_name });
}

/**
 * Replaces whatever `filledText` has to say by a message for the form at hand.
 */
const nameTo = (message: string) => (value: unknown) => {
  try {
    return filledText(value);
  } catch {
    throw new Refusal(message);
  }
};

/**
 * Ends before the WHERE, which each query adds. Both tables have a `business_id`, so a condition
 * on it must name the table.
 */
const ROUTE = 'SELECT route_id, route_name, area_id, area_name FROM sales_routes JOIN sales_areas USING (area_id)';
type Named = Record<string, unknown>;

const routeFields = {
  route_id: emptyOr(wholeNumber),
  route_name: nameTo('Please enter a name for the Sales Route'),
  area_id: emptyOr(wholeNumber),
  area_name: nameTo('Please select a Sales Area'),
  is_delete: nullable(boolean),
};
/**
 * `together` pairs the id and the name of the area, since both express one choice.
 */
const routeForm: Form<typeof routeFields> = {
  fields: routeFields,
  id: 'route_id',
  // The check refuses an unknown id first, which is what the `!` below relies on.
  find: ({ records, login }, id) => {
    refuseUnknown(records, 'route', login.business_id, id);
    return records.row<Named>(`${ROUTE} WHERE route_id = ?`, id)!;
  },
  together: [['area_id', 'area_name']],
};

const AREA = 'SELECT area_id, area_name FROM sales_areas';
/**
 * The name may be empty at this point, because a deletion does not need it; the handler asks for
 * it afterwards.
 */
const areaFields = { area_id: emptyOr(wholeNumber), area_name: text, is_delete: nullable(boolean) };
const areaForm: Form<typeof areaFields> = {
  fields: areaFields,
  id: 'area_id',
  find: ({ records, login }, id) => {
    refuseUnknown(records, 'area', login.business_id, id);
    return records.row<Named>(`${AREA} WHERE area_id = ?`, id)!;
  },
};

/** The routes on which a distributor supplies its customers, and the areas in which they lie. */
export const salesRoutes: Area = {
  'node app/distributor/get_sale_routes': forBusiness({ search_text: text }, ({ search_text }, { records, login }) =>
    records
      .rows<Named>(
        `${ROUTE} WHERE sales_routes.business_id = ? AND instr(lower(route_name), ?) > 0 ORDER BY route_name`,
        login.business_id,
        search_text.trim().toLowerCase(),
      )
      .map((route) => withAsRead(routeForm, route)),
  ),

  'node app/distributor/sync_sale_route': savesFields(
    routeForm,
    ({ route_id, route_name, area_id, area_name, is_delete }, { records, login: { business_id } }) => {
      if (route_id !== null) refuseUnknown(records, 'route', business_id, route_id);
      if (is_delete) {
        // Customers are taken off the route before it goes, so that none is left pointing to it.
        records.run('UPDATE customers SET dist_sales_route_id = NULL WHERE dist_sales_route_id = ?', route_id);
        records.run('DELETE FROM sales_routes WHERE route_id = ?', route_id);
        return {};
      }
      // Comes before `findArea`, which may insert an area: a name that is refused should not leave
      // a new area behind.
      refuseTaken(records, 'route', business_id, route_name, route_id);
      const route = { business_id, route_name, area_id: findArea(records, business_id, area_id, area_name) };
      if (route_id === null) return { route_id: records.insert('sales_routes', route) };
      records.update('sales_routes', route, 'route_id', route_id);
      return { route_id };
    },
  ),

  'node app/distributor/get_sale_areas': forBusiness({ search_text: text }, ({ search_text }, { records, login }) =>
    records
      .rows<Named>(
        `${AREA} WHERE business_id = ? AND instr(lower(area_name), ?) > 0 ORDER BY area_name`,
        login.business_id,
        search_text.trim().toLowerCase(),
      )
      .map((area) => withAsRead(areaForm, area)),
  ),

  'node app/distributor/sync_sale_area': savesFields(
    areaForm,
    ({ area_id, area_name, is_delete }, { records, login: { business_id } }) => {
      if (area_id !== null) refuseUnknown(records, 'area', business_id, area_id);
      if (is_delete) {
        // Routes are not deleted along with their area, and `ROUTE` joins the two, so a route
        // without its area would vanish from the list.
        if (records.row('SELECT 1 FROM sales_routes WHERE area_id = ?', area_id)) {
          throw new Refusal('This Sales Area has routes: please delete them first');
        }
        records.run('DELETE FROM sales_areas WHERE area_id = ?', area_id);
        return {};
      }
      // Checked only after the branch for deleting, and the result is what gets compared and
      // stored.
      const name = nameTo('Please enter a name for the Sales Area')(area_name);
      refuseTaken(records, 'area', business_id, name, area_id);
      if (area_id === null) return { area_id: records.insert('sales_areas', { business_id, area_name: name }) };
      records.update('sales_areas', { area_name: name }, 'area_id', area_id);
      return { area_id };
    },
  ),
};

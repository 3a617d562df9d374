/*
 * Lists the businesses of one user that match a search and whose reports that user is permitted to
 * view. The permission is worked out for each business from the user's role there, so one person
 * can see some branches and not others.
 */
import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { permissionMap } from '../trade/permissions.ts';

type Branch = { business_id: number; business_name: string; business_address: string };

/** The businesses whose reports the user may see, the open one among them, by name or mobile number. */
export const branchesOf = (records: Records, { user_id }: Login, search_text = '') =>
  records
    .rows<Branch & { business_user_id: number; business_user_role_id: number; invoice_contact_number: string }>(
      `SELECT business_id, business_name, business_address, business_user_id, business_user_role_id, invoice_contact_number
       FROM business_entries JOIN businesses USING (business_id, business_name) WHERE user_id = ? ORDER BY business_name`,
      user_id,
    )
    .filter(({ business_name, invoice_contact_number, ...user }) => {
      // An empty search is contained in every name, so it narrows nothing.
      const sought = search_text.trim().toLowerCase();
      const isFound = business_name.toLowerCase().includes(sought) || invoice_contact_number.includes(sought);
      // `user` is the row without the two members taken out above.
      return isFound && permissionMap(records, user).business_reports_view;
    })
    .map(({ business_id, business_name, business_address }): Branch => ({ business_id, business_name, business_address }));

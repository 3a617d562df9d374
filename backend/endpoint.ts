import { readFields, type Read, type Shape } from './fields.ts';
import type { Records } from './records.ts';
import { Refusal, Reply } from './reply.ts';
import { withinRights } from './rights.ts';

export type BackEnd = 'python' | 'node' | 'node_crm' | 'report';
type Body = Record<string, unknown>;
/** `path` is the one under which it was asked. */
export type Endpoint = (body: Body, records: Records, path: string) => Reply;
/** "back end, path" to what answers there. */
export type Area = Record<`${BackEnd} ${string}`, Endpoint>;

/** The signed-in user, and the installation on which they signed in. */
export type Session = {
  user_id: number;
  installation_fingerprint: string;
  device_type: string;
  device_name: string;
};
/** A device's login to one business. */
export type Login = {
  user_device_id: number;
  is_logged_out: boolean;
  business_user_id: number;
  business_user_role_id: number;
  business_id: number;
  business_type_id: number;
  user_id: number;
};

const asReply = (result: object) => (result instanceof Reply ? result : new Reply(200, 'Success', result));
const signedOut = () => new Refusal('You are logged out. Please login again', 409);

export function findSession(body: Body, records: Records): Session | undefined {
  if (typeof body.auth_token !== 'string') return undefined;
  return records.row<Session>('SELECT * FROM user_sessions WHERE auth_token = ?', body.auth_token);
}

function neededSession(body: Body, records: Records): Session {
  const session = findSession(body, records);
  if (!session) throw signedOut();
  return session;
}

export function findLogin(body: Body, records: Records): Login | undefined {
  if (typeof body.access_token !== 'string' || body.access_token === '') return undefined;
  return records.row<Login>(
    `SELECT user_device_id, is_logged_out, business_user_id, business_user_role_id,
       business_id, business_type_id, user_id
     FROM user_devices JOIN business_users USING (business_user_id) JOIN businesses USING (business_id)
     WHERE access_token = ?`,
    body.access_token,
  );
}

/** Answers anybody, signed in or not. */
export const forAnyone =
  <Fields extends Shape>(
    shape: Fields,
    handle: (request: Read<Fields>, context: { records: Records; body: Body }) => object,
  ): Endpoint =>
  (body, records) =>
    asReply(handle(readFields(shape, body), { records, body }));

/** Needs the token of a signed-in user. */
export const forUser =
  <Fields extends Shape>(
    shape: Fields,
    handle: (request: Read<Fields>, context: { records: Records; session: Session; body: Body }) => object,
  ): Endpoint =>
  (body, records) => {
    const session = neededSession(body, records);
    return asReply(handle(readFields(shape, body), { records, session, body }));
  };

/** Needs a device's login to a business, and the rights that `rights.ts` has for the path. */
export const forBusiness =
  <Fields extends Shape>(
    shape: Fields,
    handle: (request: Read<Fields>, context: { records: Records; login: Login; body: Body }) => object,
  ): Endpoint =>
  (body, records, path) => {
    const { user_id } = neededSession(body, records);
    if (body.access_token === '' || body.access_token === undefined) {
      return new Reply(401, 'This device is not logged in to the business');
    }
    const login = findLogin(body, records);
    if (!login) throw signedOut();
    if (login.user_id !== user_id) throw new Refusal('access_token must belong to the user of auth_token');
    if (login.is_logged_out) {
      records.run('UPDATE users SET refused_business_id = ? WHERE user_id = ?', login.business_id, user_id);
      return new Reply(409, 'Another device logged this one out', { is_soft_logged_out: true });
    }
    if (body.business_id !== undefined && body.business_id !== null && Number(body.business_id) !== login.business_id) {
      throw new Refusal('business_id must be the business of access_token');
    }
    return withinRights(path, { records, login, body }, () => asReply(handle(readFields(shape, body), { records, login, body })));
  };

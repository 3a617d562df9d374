import type { PrescriptionPage } from '@/api/prescriptions';
import { NEW_SALE } from '@/store/addSale';
import { disk } from '@test/disk';

jest.mock('@/platform/keyValueStore', () => require('@test/disk'));

/** The application after a new start. */
const start = () => {
  jest.resetModules();
  return require('./unsentPrescriptions') as typeof import('./unsentPrescriptions');
};
const written = () => new Promise((resolve) => setTimeout(resolve));

const photo = (data: string): PrescriptionPage => ({ record_image_url: data, record_image_base64: data, file_extension: 'jpg' });
const stored: PrescriptionPage = { record_image_id: 4, record_image_url: 'https://files/4.jpg' };
const bill = (begun_at: number, customer_id: number) => ({ ...NEW_SALE(), begun_at, customer_detail: { customer_id } });
const [asha, tara] = [bill(1, 5), bill(2, 6)];

beforeEach(() => disk.clear());

test('photographed pages outlast the application, each with its bill and person', async () => {
  const before = start();
  before.keepUnsent(asha, 70, { pages: [stored, photo('A'), photo('B')] });
  before.keepUnsent(tara, undefined, { pages: [photo('C')] });
  await written();

  const after = start();
  after.keepUnsent(tara, undefined, { pages: [photo('D')] });
  await written();
  expect(after.unsentPages(asha, 70)?.pages).toEqual([stored, photo('A'), photo('B')]);
  expect(after.unsentOf(tara)?.pages).toEqual([photo('D')]);
  expect(after.unsentOf(bill(1, 6))).toBeUndefined();
  // The bill was for another person when they were photographed.
  expect(after.billOfUnsent(bill(1, 6))?.customer_detail).toEqual(asha.customer_detail);
  expect(after.billOfUnsent(bill(3, 5))).toBeUndefined();
  expect(Array.from(disk.values())).not.toContain('C');

  after.forgetUnsent(asha);
  await written();
  expect(Array.from(disk.values())).toContain('D');
  expect(Array.from(disk.values())).not.toContain('A');
});

test('they go with the data of their business, also where this run has not read them yet, and with no other', async () => {
  const before = start();
  before.keepUnsent(asha, undefined, { pages: [photo('A')] });
  await written();
  const { business_id } = (require('@/store') as typeof import('@/store')).store.getState().business.business;
  const after = start();
  after.forgetUnsentOfBusiness(business_id + 1);
  await written();
  expect(after.unsentOf(asha)).toBeDefined();
  after.forgetUnsentOfBusiness(business_id);
  await written();
  expect(after.unsentOf(asha)).toBeUndefined();
  expect(disk.size).toBe(0);
});

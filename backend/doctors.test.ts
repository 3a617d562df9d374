import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

const picture = 'data:image/jpeg;base64,/9j/4AAQSkZJRg==';
const month = { from_date: new Date(Date.now() - 30 * 24 * 3600e3).toJSON(), to_date: '2100-01-01T00:00:00.000Z' };

async function openShop() {
  const { ask } = await server.openBusiness('9000000001');
  const add = async (customer_name: string, extra: Json = {}): Promise<number> =>
    (await ask('node/app/customers/sync_customer', { customer_name, ...extra })).data.customer_id;
  const patients = async (customer_id: number, search_text = ''): Promise<Json[]> =>
    (await ask('node/app/customers/search_patients', { customer_id, search_text })).data.patients;
  const sync = (request: Json) => ask('node/app/sales/records/sync_prescription_records', request);
  const history = async (customer_id: number, patient_id: number | null, search_text = ''): Promise<Json[]> =>
    (await ask('node/app/customers/get_customer_prescription_history', { customer_id, patient_id, search_text, ...month })).data
      .prescription_list;
  return { ask, add, patients, sync, history };
}

void test('a doctor is found in his district; a registration number stands for one doctor there', async () => {
  const { ask } = await openShop();
  const search = async (search_text: string, district_id?: number): Promise<Json[]> =>
    (await ask('python/doctor/search_doctors', { search_text, district_id })).data.doctors;
  const { district_id } = (await search(''))[0];
  const doctor = {
    district_id,
    doctor_name: 'Zubin Zaveri',
    doctor_reg_no: 'ZZ 1',
    mobile_no: '9800055012',
    commission: '7.5',
    is_commission_on_profit: true,
  };
  const { data } = await ask('python/doctor/sync_doctor', doctor);
  assert.equal(data.doctor.doctor_name, 'Zubin Zaveri');
  assert.deepEqual(
    (await search('dr. zubin', district_id)).map(({ commission }) => commission),
    [7.5],
  );
  assert.deepEqual(await search('zubin', district_id + 1), []);

  for (const typed of ['Dr.Zubin  Zaveri', '+91 98000 55012']) {
    assert.deepEqual(
      (await search(typed)).map(({ doctor_name }) => doctor_name),
      ['Zubin Zaveri'],
      typed,
    );
  }

  const { doctor_id } = data.doctor;
  await ask('python/doctor/sync_doctor', { ...doctor, doctor_id, commission: '' });
  assert.deepEqual(
    (await search('zubin')).map(({ commission }) => commission),
    [null],
  );
  const stranger = await ask('python/doctor/sync_doctor', { ...doctor, doctor_id: 1, doctor_reg_no: '' });
  assert.match(stranger.message, /whom this business has added/);

  assert.match(
    (await ask('python/doctor/sync_doctor', { ...doctor, doctor_name: 'Other', doctor_reg_no: 'zz1' })).message,
    /Zubin Zaveri already/,
  );
  assert.match(
    (await ask('python/doctor/sync_doctor', { ...doctor, doctor_reg_no: '', commission: 101 })).message,
    /commission must be/,
  );
  for (let time = 0; time < 2; time++) {
    assert.equal((await ask('python/doctor/sync_doctor', { ...doctor, doctor_reg_no: '' })).statuscode, 200);
  }
});

void test('a person leads his own list of patients, a business has none but those added', async () => {
  const { ask, add, patients } = await openShop();
  const person = await add('Zoya Irani', { customer_dob: '2000-01-01', customer_address: 'Camp' });
  const clinic = await add('Zenith Clinic', { customer_is_business: true });
  const [self] = await patients(person);
  assert.deepEqual([self.patient_id, self.relationship_name, self.patient_name], [0, 'Self', 'Zoya Irani']);
  assert.deepEqual(await patients(clinic), []);

  const patient = { customer_id: person, patient_name: 'Rumi Irani', patient_address: 'Camp', relationship_id: 3 };
  await ask('node/app/customers/sync_patient', patient);
  const [rumi] = await patients(person, 'rumi');
  assert.deepEqual([rumi.relationship_name, rumi.patient_address], ['Son', 'Camp']);
  // A save replaces the record, and only one of this customer's.
  await ask('node/app/customers/sync_patient', { customer_id: person, patient_id: rumi.patient_id, patient_name: 'Rumi' });
  assert.equal((await patients(person, 'rumi'))[0].patient_address, null);
  const stranger = { customer_id: clinic, patient_id: rumi.patient_id, patient_name: 'Rumi' };
  assert.match((await ask('node/app/customers/sync_patient', stranger)).message, /patient of this customer/);
  await ask('node/app/customers/delete_patient', { customer_id: person, patient_id: rumi.patient_id, patient_name: 'Rumi' });
  assert.deepEqual(await patients(person, 'rumi'), []);
});

void test('a prescription belongs to one patient, keeps its stored pages and goes with whoever becomes a customer', async () => {
  const { ask, add, patients, sync, history } = await openShop();
  const [customer_id, other] = [await add('Zoya Irani'), await add('Yash Irani')];
  await ask('node/app/customers/sync_patient', { customer_id, patient_name: 'Rumi Irani' });
  const { patient_id } = (await patients(customer_id, 'rumi'))[0];
  const person = { customer_id, patient_id };

  assert.equal((await sync({ ...person, records: [] })).statuscode, 500);
  const { record_id } = (await sync({ ...person, records: [{ record_image_base64: picture }, { record_image_base64: picture }] }))
    .data;
  const [{ record_image_urls: pages, uploaded_date }] = await history(customer_id, patient_id);
  assert.equal(pages.length, 2);
  assert.deepEqual(await history(customer_id, 0), []);

  // Another one's record, and a page of another record.
  assert.match((await sync({ customer_id: other, patient_id: 0, record_id, records: pages })).message, /of this patient/);
  assert.match((await sync({ customer_id: other, patient_id: 0, records: pages })).message, /pages of this prescription/);

  await sync({ ...person, record_id, records: [{ record_image_base64: picture }, pages[1]] });
  const [changed] = await history(customer_id, patient_id);
  assert.deepEqual([changed.record_image_urls[1], changed.uploaded_date], [pages[1], uploaded_date]);

  await ask('node/app/customers/convert_patients_to_customers', { customer_id, converting_patients: [{ patient_id }] });
  const found = (await ask('node/app/customers/search_customers', { search_text: 'rumi', show_patient: true })).data.customers;
  assert.equal(found.length, 1);
  assert.deepEqual(
    (await history(found[0].customer_id, 0)).map((row) => row.record_id),
    [record_id],
  );

  // Merged and made a patient again he still has it.
  await ask('node/app/customers/convert_customers_to_patients', {
    customer_id: other,
    converting_customers: [{ customer_id: found[0].customer_id }],
  });
  const again = (await patients(other, 'rumi'))[0].patient_id;
  assert.equal((await history(other, again)).length, 1);
  await sync({ customer_id: other, patient_id: again, record_id, is_delete: true });
  assert.deepEqual(await history(other, again), []);
});

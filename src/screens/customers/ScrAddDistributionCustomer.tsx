/*
 * Adds a distributor's customer or edits the one selected in the store, in a form that stays open
 * after saving. The route's mode and the stored id decide once, on mount, whether the form starts
 * blank or from a loaded record. From then on one `useForm` record feeds the text fields, the
 * detail blocks and the drawers, and their changes all go back into it. A save sends the record,
 * notes the id it got, reads the customer back, puts him into the store and merges him into the
 * form.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getCustomerDetails, syncCustomer } from '@/api/customers';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { useLatest } from '@/core/hooks/useLatest';
import { useParams } from '@/core/hooks/useParams';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { store } from '@/store';
import { takeSavedCustomer } from '@/store/customer';

import { newCustomer, type CustomerRecord, type DetailDrawer } from './customerForm';
import { detailBlocks, findDistributionProblem } from './distributionForm';
import { CustomerDrawers } from './form/CustomerDrawers';
import { DetailIcon, FormBand } from './form/formParts';
import { LoadedCustomer } from './form/LoadedCustomer';
import { useNewCustomer } from './useNewCustomer';

/**
 * Only `edit` is tested below, so any other view, or none, opens a blank form.
 */
const ADD_CUSTOMER_MODES = { add: 1, edit: 2 } as const;

/** Adds a retailer whom a distributor supplies, and then stays open to go on with his details. */
export function ScrAddDistributionCustomer() {
  // The initializer runs on mount only. A save puts a customer into the store, and reading the id
  // live would let such a change swap the loaded form while it is in use.
  const params = useParams<'ScrAddDistributionCustomer'>();
  const [editedId] = useState(() =>
    params.view === ADD_CUSTOMER_MODES.edit ? store.getState().customer.customer_id : undefined,
  );
  // An edit for which the store holds no id also ends up with the blank form.
  return editedId === undefined ? (
    // Savings is the usual kind of account here.
    <DistributionForm given={{ ...newCustomer(), business_current_acc: false }} />
  ) : (
    <LoadedCustomer customer_id={editedId}>{(customer) => <DistributionForm given={customer} />}</LoadedCustomer>
  );
}

/** Takes what the back end has kept, except where the user has gone on typing since `sent`. */
const withTyped = (loaded: CustomerRecord, sent: CustomerRecord, now: CustomerRecord): Partial<CustomerRecord> => {
  // Names from both sides are needed: a key that only the back end knows must come in, and one
  // that only the form holds must not be dropped.
  const names = new Set(Object.keys({ ...loaded, ...now }) as (keyof CustomerRecord)[]);
  // Compared by `===`. Sent 'Asha', now 'Asha R': the typed 'Asha R' stays. Credit days sent as
  // 10, still 10, but loaded as 30: 30 comes in. An untouched field that the loaded record lacks
  // becomes undefined.
  return Object.fromEntries(Array.from(names, (name) => [name, now[name] === sent[name] ? loaded[name] : now[name]]));
};

function DistributionForm({ given }: { given: CustomerRecord }) {
  const { parties } = ovStrings;
  const { form: customer, change, field } = useForm<CustomerRecord>(given);
  // `save` goes on with the `customer` of the press that started it. This ref gives the form as it
  // stands after the requests have been awaited.
  const latestCustomer = useLatest(customer);
  const [drawer, setDrawer] = useState<DetailDrawer | null>(null);
  // A count rather than a flag, so that a second refusal in a row still changes what the drawers
  // are given.
  const [failures, setFailures] = useState(0);
  // Turns false as soon as a save has put an id into the form, so title and button switch to
  // editing while the screen stays open.
  const isNew = customer.customer_id === undefined;

  const addOnce = useNewCustomer();

  const [isSaving, save] = useBusy(async () => {
    const problem = findDistributionProblem(customer);
    if (problem) return showFailure(problem);
    // The id in the form, not the mode of the route, chooses the call: the second save of a
    // customer added here is already an update.
    const saved = await (customer.customer_id === undefined ? addOnce : syncCustomer)(customer);
    if (saved.statusCode !== 200) {
      setFailures(failures + 1);
      return showFailure(saved.message);
    }
    // At once: should the rest fail, the next press must not create the customer again.
    const customer_id = saved.data.existing_customer?.customer_id ?? saved.data.customer_id;
    const { as_read } = saved.data;
    change({ customer_id, as_read });
    const { data, statusCode, message } = await getCustomerDetails(customer_id);
    // A failure here comes after the customer was saved. The form keeps his id and `as_read`, but
    // neither the store nor the other fields are touched.
    if (statusCode !== 200 || !data.customer) return showFailure(message);
    // The id is spread in last, so the store gets the one just saved whatever the loaded record
    // carries.
    store.dispatch(takeSavedCustomer({ ...data.customer, customer_id }));
    // `sent` must include the id and `as_read` set by `change` above. Without them both would
    // differ from what was sent, count as typed, and the loaded `as_read` would be passed over.
    change(withTyped(data.customer, { ...customer, customer_id, as_read }, latestCustomer.current));
  });

  const textField = (name: keyof CustomerRecord, title: string, placeholder: string, isRequired = false) => (
    <AtomTextGroupInput
      componentTitle={title}
      inpPlaceholder={placeholder}
      inpKeyboardType="default"
      isRequired={isRequired}
      {...field(name)}
    />
  );

  // Deleting a block only lays `cleared` over the form; the back end learns of it with the next
  // save. A line without a label gets the key '', so a block has room for one such line.
  return (
    <>
      <MoleculeScreen
        title={isNew ? parties.add_customer : parties.edit_customer}
        scrolls
        bottomButton={{ title: isNew ? ovStrings.btn_save : ovStrings.btn_update, isLoading: isSaving, onPress: save }}
      >
        <FormBand text={ovStrings.stock.fill_details_note} />
        <View style={styles.fields}>
          {textField('customer_name', parties.customer_name, parties.enter_name, true)}
          {textField('customer_mobile_number', parties.mobile_number, parties.enter_mobile_number)}
          {textField('customer_drug_license_no', parties.drug_license, parties.drug_license_placeholder)}
        </View>
        <FormBand text={parties.addition_info} />
        {detailBlocks(customer).map(({ drawer: name, title, lines, cleared }) => (
          <View key={name} style={styles.block}>
            <AtomPressable onPress={() => setDrawer(name)} style={styles.title}>
              <DetailIcon of={name} />
              <AtomText text={title} theme="headline_3" customStyles={styles.text} />
              <RowArrow />
            </AtomPressable>
            {lines.length > 0 && (
              <View style={styles.details}>
                {lines.map(({ label, value }) => (
                  <View key={label ?? ''} style={styles.line}>
                    <AtomText text={label && `${label}: `} theme="headline_4" />
                    <AtomText text={value} fontProperty={ROW_FONT} customStyles={styles.value} />
                  </View>
                ))}
                <View style={styles.links}>
                  <AtomText
                    text={ovStrings.edit}
                    theme="link"
                    fontProperty={{ fontTheme: 'headline_4' }}
                    onPress={() => setDrawer(name)}
                  />
                  <AtomText
                    text={ovStrings.delete}
                    theme="link"
                    fontProperty={{ fontTheme: 'headline_4' }}
                    onPress={() => change(cleared)}
                  />
                </View>
              </View>
            )}
          </View>
        ))}
      </MoleculeScreen>
      <CustomerDrawers
        customer={customer}
        isOfRetailer={false}
        opened={drawer}
        onClose={() => setDrawer(null)}
        failures={failures}
        onChange={change}
      />
    </>
  );
}

/**
 * `text` takes the free width and so pushes the arrow to the edge; `value` may shrink, so a long
 * value wraps inside its row.
 */
const styles = StyleSheet.create({
  fields: { paddingHorizontal: 16, paddingTop: 16 },
  block: { marginHorizontal: 16, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  title: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 16 },
  text: { flex: 1 },
  details: { gap: 4, paddingLeft: 40, paddingBottom: 12 },
  line: { flexDirection: 'row' },
  value: { flexShrink: 1 },
  links: { flexDirection: 'row', gap: 32, marginTop: 8 },
});

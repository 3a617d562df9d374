/*
 * Draws the stock levels and the preferred distributor of a product's settings. Values live in the
 * settings form and are edited through its change function, with one flag or several naming what
 * was touched. Only the two helper ticks and the open picker are state of this tab; the ticks
 * themselves are not passed to the form, just what they do to the levels or the distributor.
 */
import { useState } from 'react';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import type { ChangeFlag } from '@/api/stockSettings';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { themeColors } from '@/core/theme';

import { MoleculeCheckboxInputType } from './MoleculeCheckboxInputType';
import { Distributor } from './pickers';
import { Section } from '@/components/Section';
import type { SettingsForm } from './useSettingsForm';
import { readWholeNumber } from './wholeNumber';

/**
 * The test is for a number and not for truth, so 0 gives "0 packs" while null and undefined give
 * an empty text.
 */
const packs = (count?: number | null) => (typeof count === 'number' ? `${count} packs` : '');
const daysOfSale = (days?: number | null) => `~ ${days ?? ''} days of sale`;

/** How much of the product should be there, and who delivers it. */
export function OrderbookTab({ form }: { form: SettingsForm }) {
  const { settings, change } = form;
  const [isOverridden, setIsOverridden] = useState(false);
  const [isCopied, setIsCopied] = useState(false);
  const [isPicking, setIsPicking] = useState(false);

  // Ticking only reveals the two user-defined fields; unticking clears both levels.
  const override = () => {
    setIsOverridden(!isOverridden);
    // The state set above shows only in the next render, so isOverridden still holds the value
    // from before the press. False here means that the box has just been ticked, and the levels
    // stay untouched.
    if (!isOverridden) return;
    const none = { min_stock_in_packs: null, max_stock_in_packs: null };
    // Both levels go in one change, each with its own flag; a level without its flag would not be
    // named as changed.
    change(none, 'update_max_stock_in_packs', 'update_min_stock_in_packs');
  };
  const copyDistributor = () => {
    setIsCopied(!isCopied);
    // isCopied is again the value from before the press. With distributor 7 preferred and 3
    // purchased from last, the first press sets 3 and the second sets null, not 7. Id and name
    // move together, so that the name shown belongs to the id.
    const copied = {
      preferred_distributor_id: isCopied ? null : settings.last_purchased_distributor_id,
      distributor_name: isCopied ? null : settings.last_purchased_distributor_name,
    };
    change(copied, 'update_preferred_distributor_id');
  };
  // The shared properties of a user-defined level, which is counted in whole packs.
  const levelField = (name: 'min_stock_in_packs' | 'max_stock_in_packs', flag: ChangeFlag) => ({
    inpPlaceholder: 'Enter Qty in Packs here',
    decimals: 0,
    inpValue: settings[name],
    onChangeText: (text: string) => {
      // Unlike the discounts, a level is stored as read and not as typed. A text that gives
      // undefined is dropped, and the field keeps showing the level from the settings.
      const level = readWholeNumber(text);
      if (level !== undefined) change({ [name]: level }, flag);
    },
  });

  // The user-defined fields need both the tick and the shortage calculation. Leaving the product
  // out of that calculation hides them without resetting isOverridden, so they come back when it
  // is included again. Copying is offered only if there is a last purchased distributor.
  return (
    <>
      <Section label="Min, Max Stock Qty" startsOpen>
        <MoleculeCheckboxInputType
          inpLabel="Calculate Shortage"
          inpValue="Include for Shortage Calculation "
          isChecked={!settings.is_shortage_calculation_ignored}
          onPress={() =>
            change(
              { is_shortage_calculation_ignored: !settings.is_shortage_calculation_ignored },
              'update_is_shortage_calculation_ignored',
            )
          }
        />
        {settings.is_shortage_calculation_ignored ? null : (
          <>
            <AtomTextGroupInput
              componentTitle="Minimum Stock Qty (Calculated)"
              isDisabled
              inpValue={packs(settings.min_stock_in_packs_calc)}
              rightLabel={daysOfSale(settings.min_stock_in_demand_days)}
            />
            <AtomTextGroupInput
              componentTitle="Maximum Stock Qty (Calculated)"
              isDisabled
              inpValue={packs(settings.max_stock_in_packs_calc)}
              rightLabel={daysOfSale(settings.max_stock_in_demand_days)}
            />
            <MoleculeCheckboxInputType
              inpLabel="Min and Max Stock Control"
              inpValue="Override Calculated values"
              isChecked={isOverridden}
              onPress={override}
            />
          </>
        )}
        {isOverridden && !settings.is_shortage_calculation_ignored && (
          <>
            <AtomTextGroupInput
              componentTitle="Minimum Stock Qty (User-Defined)"
              {...levelField('min_stock_in_packs', 'update_min_stock_in_packs')}
            />
            <AtomTextGroupInput
              componentTitle="Maximum Stock Qty (User-Defined)"
              {...levelField('max_stock_in_packs', 'update_max_stock_in_packs')}
            />
          </>
        )}
      </Section>
      <Section label="Preferred Distributor">
        {settings.last_purchased_distributor_id ? (
          <>
            <AtomTextGroupInput
              componentTitle="Last Purchased Distributor"
              isDisabled
              inpValue={settings.last_purchased_distributor_name}
            />
            <MoleculeCheckboxInputType
              inpLabel="Copy Distributor"
              inpValue="Copy Last Purchased to Preferred"
              isChecked={isCopied}
              onPress={copyDistributor}
            />
          </>
        ) : null}
        <AtomTextGroupInput
          componentTitle="Preferred Distributor"
          inpPlaceholder="Select Distributor"
          isKeyboardOpenOnClick
          inpValue={settings.distributor_name}
          rightIcon={<ChevronRight size={24} color={themeColors.dark} />}
          onPress={() => setIsPicking(true)}
        />
      </Section>
      <Distributor
        visible={isPicking}
        onClose={() => setIsPicking(false)}
        onPress={({ distributor_id, distributor_name }) => {
          // The tab hides the picker itself on a pick, then passes id and name in one change. The
          // copy tick is left as it is.
          setIsPicking(false);
          change({ preferred_distributor_id: distributor_id, distributor_name }, 'update_preferred_distributor_id');
        }}
      />
    </>
  );
}

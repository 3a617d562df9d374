/*
 * Turns a report's filters into form fields. Number fields are typed in place, while the others
 * open a drawer here or run the click handler registered for their kind. Drawer choices and typed
 * values leave through onPick, and the picks come back in as props, so the only state kept here is
 * which drawer is open.
 */
import { useState } from 'react';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import type { ReportFilter } from '@/api/reports';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { themeColors } from '@/core/theme';
import { MoreScreens } from '@/navigation/routes';
import { SearchMedicineCompaniesDrawer } from '@/screens/catalogue';
import { DrawerSearchCustomer } from '@/screens/customers';

import { DrawerSearchBranch } from './DrawerSearchBranch';
import { ReportDropdownFilterActions, type FilterKind } from './reportFilters';
import type { Pick, Picks } from './selection';

type Props = {
  filters: ReportFilter[];
  /**
   * A typed field shows the value of its pick, a picker field the label; a picker's pick without a
   * label would look empty.
   */
  picks: Picks;
  /** An empty value has no pick. */
  onPick: (kind: FilterKind, pick?: Pick) => void;
  /** A picker is about to open, which answers through the screen's parameters. */
  onOpen: (kind: FilterKind) => void;
};

/**
 * Kinds answered by a drawer in this component. The satisfies check catches a misspelt kind, while
 * the wider string[] lets includes take any kind.
 */
const drawers: string[] = ['company', 'customer', 'branches'] satisfies FilterKind[];

/** A field for each filter of a report, and the drawers that fill some of them. */
export function ReportFilterFields({ filters, picks, onPick, onOpen }: Props) {
  // A single kind or null, so two drawers can never be open together.
  const [drawer, setDrawer] = useState<FilterKind | null>(null);
  const close = () => setDrawer(null);
  const baseScreen = MoreScreens.ScrBusinessReportFilter;
  // onOpen runs first for each picker, drawer or not, so the owner knows which kind is pending
  // before a handler can navigate away. A kind with neither drawer nor handler does nothing more.
  const open = (kind: FilterKind) => {
    onOpen(kind);
    if (drawers.includes(kind)) setDrawer(kind);
    else ReportDropdownFilterActions[kind].clickHandler?.();
  };

  return (
    <>
      {filters.map(({ report_filter_name, is_filter_required }) => {
        // The name must have an entry in ReportDropdownFilterActions, since the next line takes
        // its label and placeholder from there. A new drawer kind also needs a place in drawers
        // and a block below.
        const kind = report_filter_name as FilterKind;
        const { report_view_label, report_dropdown_placeholder, is_input_field } = ReportDropdownFilterActions[kind];
        const field = {
          componentTitle: report_view_label,
          inpPlaceholder: report_dropdown_placeholder,
          isRequired: is_filter_required,
        };
        // Typing 12 picks { value: '12' }, and clearing the field picks undefined, so an empty
        // string is never stored as a pick.
        return is_input_field ? (
          <AtomTextGroupInput
            key={kind}
            {...field}
            decimals={0}
            inpValue={picks[kind]?.value ?? ''}
            onChangeText={(value) => onPick(kind, value === '' ? undefined : { value })}
          />
        ) : (
          <AtomTextGroupInput
            key={kind}
            {...field}
            isKeyboardOpenOnClick
            inpValue={picks[kind]?.label ?? ''}
            rightIcon={<ChevronRight size={16} color={themeColors.gray4} />}
            onPress={() => open(kind)}
          />
        );
      })}

      {drawer === 'company' && (
        <SearchMedicineCompaniesDrawer
          visible
          baseScreen={baseScreen}
          initialData={{}}
          onClose={close}
          onItemSelected={({ selectedMedicineCompany: { medicine_company_id, medicine_company_name } }) => {
            // This handler closes the drawer itself, unlike the one for branches, whose drawer
            // calls onClose after the pick.
            onPick('company', { value: medicine_company_id, label: medicine_company_name });
            close();
          }}
        />
      )}
      {drawer === 'customer' && (
        <DrawerSearchCustomer
          visible
          baseScreen={baseScreen}
          onClose={close}
          onCustomerSelected={({ customer_id, customer_name }) =>
            onPick('customer', { value: customer_id, label: customer_name })
          }
        />
      )}
      {drawer === 'branches' && (
        <DrawerSearchBranch
          visible
          onClose={close}
          onCustomerSelected={({ business_id, business_name }) =>
            onPick('branches', { value: business_id, label: business_name })
          }
        />
      )}
    </>
  );
}

/*
 * Draws one paid party as a row, with its GSTIN as the caption or else its mobile number, and a
 * dash where neither is known. The caller decides what a press does; by default it stores the
 * party and opens its expenses.
 */
import type { ListedParty } from '@/api/expenses';
import { AtomText } from '@/components/AtomText';
import { PartyRow } from '@/components/party/PartyRow';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { getDateFromYYYYMMDD, getInitialLetters, isPermissionAllowed } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { selectExpenseParty } from '@/store/expenses';

/**
 * Stores the party first, as the route parameters name the screen it came from but not the party.
 */
const openExpensesOf = (party: ListedParty) => {
  store.dispatch(selectExpenseParty(party));
  rootNavigate(MoreScreens.ScrPartyExpenseDetails, { fromScreen: MoreScreens.ScrViewExpenses });
};

type Props = { item: ListedParty; onPress?: (item: ListedParty) => void };

/** Somebody who was paid; without `onPress` a press opens what for. */
export function CardExpenseParty({ item, onPress = openExpensesOf }: Props) {
  // Hides just the date of the last expense. The row itself stays visible and can be pressed, so
  // somebody without this permission can still pick a party.
  const mayView = useAppSelector(() => isPermissionAllowed('expense_view'));
  return (
    <PartyRow
      name={item.party_name}
      initials={getInitialLetters(item.party_name) ?? ''}
      mark={<TagMedicineVerified isVerified={item.is_verified} />}
      caption={item.party_gstin || `Mob: ${item.party_contact || '-'}`}
      onPress={() => onPress(item)}
    >
      {mayView && (
        <AtomText
          text={`${ovStrings.expense.last_expense}: ${getDateFromYYYYMMDD(item.latest_expense) ?? '-'}`}
          theme="headline_5"
        />
      )}
    </PartyRow>
  );
}

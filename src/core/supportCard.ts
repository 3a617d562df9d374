import { orvanta_contact } from '@/api/apiEndpoints';
import { getSupportNumbers } from '@/api/support';
import { toPlainNumber } from '@/core/values/text';
import { addToPhoneBook, deleteFromPhoneBook, readPhoneBook, type PhoneBookCard } from '@/platform/contacts';
import { requestPermission } from '@/platform/permissions';

async function updateSupportCard(): Promise<void> {
  const mayRead = await requestPermission('readContacts');
  const mayWrite = await requestPermission('writeContacts');
  const { statusCode, data } = await getSupportNumbers();
  const supportNumbers = data.support_numbers ?? [];
  if (!mayRead || !mayWrite || statusCode !== 200 || supportNumbers.length === 0) return;

  const wanted = supportNumbers.map(({ contact_number }) => toPlainNumber(contact_number));
  const isCurrent = ({ numbers }: PhoneBookCard) => {
    const found = numbers.map(toPlainNumber);
    return found.length === wanted.length && wanted.every((number) => found.includes(number));
  };

  // Only cards with our company text: somebody else's card may share the name.
  const cards = (await readPhoneBook()).filter(
    ({ company, numbers }) => company === orvanta_contact.company && numbers.length > 0,
  );
  const lastCard = cards.at(-1);
  if (!lastCard || !isCurrent(lastCard)) {
    await addToPhoneBook({
      ...orvanta_contact,
      phoneNumbers: supportNumbers.map(({ contact_number }) => ({ label: 'mobile', number: String(contact_number) })),
    });
  }
  // Last, so that a failure above never leaves the phone book without a support card.
  for (const card of cards) if (!isCurrent(card)) await deleteFromPhoneBook(card.id);
}

let running: Promise<void> | undefined;

/** Brings the support card in the phone book up to date, silently. Two runs at once would add two cards. */
export function getContacts(): Promise<void> {
  running ??= updateSupportCard()
    .catch(() => {})
    .finally(() => {
      running = undefined;
    });
  return running;
}

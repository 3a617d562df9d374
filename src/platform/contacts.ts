/*
 * Reads, adds and deletes entries of the phone's address book, translating between the library's
 * field names and the plain cards declared here. The `id` of a card that was read is what deleting
 * takes. Nothing is caught, so a failing library call rejects the promise that the caller holds.
 */
import { Contact, ContactField } from 'expo-contacts';

export type PhoneBookCard = { id: string; name: string; company: string; numbers: string[] };
export type NewPhoneBookCard = {
  company: string;
  department: string;
  emailAddresses: { label: string; email: string }[];
  phoneNumbers: { label: string; number: string }[];
  postalAddresses: { label: string; street: string; city: string; state: string; postCode: string; country: string }[];
  isStarred: boolean;
};

export async function readPhoneBook(): Promise<PhoneBookCard[]> {
  const cards = await Contact.getAllDetails([ContactField.FULL_NAME, ContactField.COMPANY, ContactField.PHONES]);
  // A missing name or company becomes an empty text and missing phones an empty list. A phone
  // without a number keeps its place as an empty text.
  return cards.map(({ id, fullName, company, phones }) => ({
    id,
    name: fullName ?? '',
    company: company ?? '',
    numbers: (phones ?? []).map((phone) => phone.number ?? ''),
  }));
}

export async function addToPhoneBook(card: NewPhoneBookCard): Promise<void> {
  // Phone numbers already have the shape that is passed on; e-mail and postal addresses are
  // renamed field by field.
  await Contact.create({
    company: card.company,
    department: card.department,
    emails: card.emailAddresses.map(({ label, email }) => ({ label, address: email })),
    phones: card.phoneNumbers,
    addresses: card.postalAddresses.map(({ label, street, city, state, postCode, country }) => ({
      label,
      street,
      city,
      region: state,
      postcode: postCode,
      country,
    })),
    isFavourite: card.isStarred,
  });
}

export async function deleteFromPhoneBook(id: string): Promise<void> {
  await new Contact(id).delete();
}

/*
 * Reads the phone book into plain, sorted contacts and searches them by name or number.
 */
import { getRandomColor, toPlainNumber } from '@/core/values';
import { readPhoneBook } from '@/platform/contacts';
import { requestPermission } from '@/platform/permissions';

export type Contact = { id: string; contact_name: string; mobile_number: string; backgroundColor: string };

const rationale = {
  title: 'Contacts Permission',
  message: 'This app would like to view your contacts.',
  buttonNeutral: 'Ask Me Later',
  buttonNegative: 'Cancel',
  buttonPositive: 'OK',
};

/**
 * Compares by character codes, so 'Zoe' comes before 'adam'; equal names give 0 and keep their
 * order.
 */
const compare = (one: string, other: string) => (one < other ? -1 : Number(one > other));

/** Whoever has a number in the phone book, by name. A refused permission or a failure leaves nobody. */
export async function readContacts(): Promise<Contact[]> {
  try {
    if (!(await requestPermission('readContacts', rationale))) return [];
    const cards = await readPhoneBook();
    // Only a card's first number counts. A card without one maps to an empty array, which
    // `flatMap` drops.
    return cards
      .flatMap(({ id, name, numbers: [number] }) =>
        number ? { id, contact_name: name, mobile_number: toPlainNumber(number), backgroundColor: getRandomColor() } : [],
      )
      .sort((one, other) => compare(one.contact_name, other.contact_name));
  } catch {
    return [];
  }
}

/**
 * An empty text is part of every name, so it finds everybody.
 */
export const findContacts = (contacts: Contact[], text: string) =>
  contacts.filter(
    ({ contact_name, mobile_number }) => contact_name.includes(text) || mobile_number.includes(toPlainNumber(text)),
  );

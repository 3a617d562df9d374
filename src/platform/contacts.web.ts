/*
 * Answers with a fixed list in place of a phone book, while adding and deleting succeed without
 * changing anything.
 */
import type { NewPhoneBookCard, PhoneBookCard } from './contacts';

// A browser has no phone book: these people are invented.
const people: [name: string, ...numbers: string[]][] = [
  ['Sunita Wagle', '+91 98000 41001'],
  ['Imran Qureshi', '98000 41002', '080 2345 6789'],
  ['Farida Contractor', '+91 98000 41003'],
  ['dr. Bose', '9800041004'],
  ['', '+91 98000 41005'],
  ['Landlord'],
];
/**
 * The name serves as `id` too, so no two people in the list may share one.
 */
export const readPhoneBook = async (): Promise<PhoneBookCard[]> =>
  people.map(([name, ...numbers]) => ({ id: name, name, company: '', numbers }));
export const addToPhoneBook = async (_card: NewPhoneBookCard): Promise<void> => {};
export const deleteFromPhoneBook = async (_id: string): Promise<void> => {};

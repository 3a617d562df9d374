import type { NewPhoneBookCard, PhoneBookCard } from './contacts';

// A browser has no phone book.
export const readPhoneBook = async (): Promise<PhoneBookCard[]> => [];
export const addToPhoneBook = async (_card: NewPhoneBookCard): Promise<void> => {};
export const deleteFromPhoneBook = async (_id: string): Promise<void> => {};

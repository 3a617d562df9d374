import { orvanta_contact } from '@/api/apiEndpoints';

// Read before signing in, when the page about the company cannot be opened yet.
export const officeAddress = orvanta_contact.postalAddresses[0].formattedAddress;
export const officeEmail = orvanta_contact.emailAddresses[0].email;

type LegalSection = { header: string; isOpen: boolean; content: string };

export type LegalDocument = { prefaceHeader: string; prefaceBody: string; data: LegalSection[] };

type Sections = [header: string, ...paragraphs: string[]][];

export const joinParagraphs = (...paragraphs: string[]) => paragraphs.join('\n\n');

export const plainSections = (sections: Sections): LegalSection[] =>
  sections.map(([header, ...paragraphs]) => ({
    header,
    isOpen: false,
    content: joinParagraphs(...paragraphs),
  }));

/** Numbers the paragraphs after their section's place: 4.1, 4.2 and so on in the fourth section. */
export const numberedSections = (sections: Sections): LegalSection[] =>
  plainSections(
    sections.map(([header, ...clauses], section) => [
      header,
      ...clauses.map((clause, place) => `${section + 1}.${place + 1} ${clause}`),
    ]),
  );

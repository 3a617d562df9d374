import { billing, goods } from './supportTeam.ts';

/** `faq_category_id` names the questions that fit; `member` answers the tickets. */
const categories = [
  {
    ticket_category_name: 'Sales and Invoices',
    ticket_category_desc: 'A bill cannot be saved, printed or sent, or its amounts look wrong',
    ticket_priority: 2,
    faq_category_id: 2,
    member: billing,
  },
  {
    ticket_category_name: 'Purchases and Import',
    ticket_category_desc: 'A distributor’s bill was read wrongly or is missing',
    ticket_priority: 3,
    faq_category_id: 3,
    member: goods,
  },
  {
    ticket_category_name: 'Stock and Batches',
    ticket_category_desc: 'Quantities, expiry dates or prices of products',
    ticket_priority: 3,
    faq_category_id: 4,
    member: goods,
  },
  {
    ticket_category_name: 'Payments and Accounts',
    ticket_category_desc: 'Dues, payments, cheques and bank accounts',
    ticket_priority: 2,
    faq_category_id: 6,
    member: billing,
  },
  {
    ticket_category_name: 'Reports and GST',
    ticket_category_desc: 'A report cannot be opened or does not agree with the bills',
    ticket_priority: 3,
    faq_category_id: 7,
    member: billing,
  },
  {
    ticket_category_name: 'Login, Users and Devices',
    ticket_category_desc: 'Somebody cannot sign in or sees too much or too little',
    ticket_priority: 1,
    faq_category_id: 8,
    member: goods,
  },
  {
    ticket_category_name: 'Something Else',
    ticket_category_desc: 'A wish, an idea, or anything that fits nowhere above',
    ticket_priority: undefined,
    faq_category_id: 1,
    member: goods,
  },
];

export const ticketCategories = categories.map((category, index) => ({ ticket_category_id: index + 1, ...category }));

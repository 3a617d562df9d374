/** Invented makers of medicines; the first ones are the popular companies. */
export const companies = [
  'Aruvexa Lifesciences', 'Medovanta Remedies', 'Kestrava Pharma', 'Nilgriva Healthcare', 'Sanjorva Labs',
  'Tavrisha Biotech', 'Ovaquil Formulations', 'Brindavex Pharma', 'Zorvanti Lifecare', 'Pelquora Drugs',
  'Ikshanta Laboratories', 'Varnoxa Healthcare',
];

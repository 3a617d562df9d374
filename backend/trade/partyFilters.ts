import type { FilterGroup, Sort } from '../listing.ts';

/** How customers and distributors can be narrowed alike. `lastDate` is the column of the party's last bill. */
export const balanceFilters: FilterGroup = {
  alias: 'balance',
  options: [
    { alias: "You'll Receive", condition: 'total_net > 0' },
    { alias: "You'll Pay", condition: 'total_net < 0' },
    { alias: 'Settled', condition: 'coalesce(total_net, 0) = 0' },
  ],
};

export const lastBillFilters = (lastDate: string): FilterGroup => ({
  alias: 'last transaction',
  options: [
    { alias: 'In the Last 30 Days', condition: `${lastDate} >= date('now', '+5.5 hours', '-30 days')` },
    { alias: 'More than 90 Days Ago', condition: `${lastDate} < date('now', '+5.5 hours', '-90 days')` },
    { alias: 'Never', condition: `${lastDate} IS NULL` },
  ],
});

/** What is owed to distributors is negative; nothing at all comes after it. */
export const partySorts = (name: string, lastDate: string, [high, low]: ['DESC', ''] | ['', 'DESC']): Sort[] => [
  { alias: 'Balance - High to Low', order: `coalesce(total_net, 0) ${high}` },
  { alias: 'Balance - Low to High', order: `coalesce(total_net, 0) ${low}` },
  { alias: 'Name - A to Z', order: `${name} COLLATE NOCASE` },
  { alias: 'Last Transaction - Newest First', order: `${lastDate} DESC` },
];

/** Modes of the form screens of products, batches, sales, purchases, stock, payments and accounts. */
export const Mode = { view: 'view', edit: 'edit', add: 'add' } as const;
export type Mode = (typeof Mode)[keyof typeof Mode];

/** Modes of the expense screen. */
export const AddExpenseModes = { add: 'add', view: 'view', edit: 'edit' } as const;
export type AddExpenseModes = (typeof AddExpenseModes)[keyof typeof AddExpenseModes];

/** The two directions in which a cash or bank balance is adjusted. */
export const AdjustmentMode = { addMoney: 'add_money', reduceMoney: 'reduce_money' } as const;
export type AdjustmentMode = (typeof AdjustmentMode)[keyof typeof AdjustmentMode];

/** What the customer form is opened for. 0 leaves it as it is. */
export const ADD_CUSTOMER_TYPES = { add: 1, edit: 2 } as const;

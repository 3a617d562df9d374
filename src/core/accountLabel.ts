type Account = { payment_account_display_name?: string; bank_account_no?: string };

/** How fields name an account: by the end of its number, too, if it has one. */
export const accountLabel = (
  { payment_account_display_name: name = '', bank_account_no: number }: Account,
  joint: ' - ' | '-' = ' - ',
) => (name && number ? name + joint + String(number).slice(-4) : name);

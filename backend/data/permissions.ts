type Permission = [key: string, label: string, roles: number[]];

const [OWNER, ADMIN, EMPLOYEE, SALESMAN] = [1, 2, 3, 4];
const MANAGERS = [OWNER, ADMIN];
const SHOP = [OWNER, ADMIN, EMPLOYEE];
const ALL = [OWNER, ADMIN, EMPLOYEE, SALESMAN];

/** Each permission with the roles that begin with it; the first of a group stands for the group. */
export const permissionGroups: Record<string, Permission[]> = {
  dashboard: [['dashboard_view', 'View Dashboard', MANAGERS]],
  sale: [
    ['sale_view', 'View Sales', ALL],
    ['sale_by_date_view', 'View Sales by Date', SHOP],
    ['sale_margin_view', 'View Margins', MANAGERS],
    ['sale_profit_view', 'View Profit', MANAGERS],
    ['sale_discount_limit_ignore', 'Ignore Discount Limits', MANAGERS],
  ],
  // It takes away instead of giving: "View Sales", which ticks all of its group, must not tick it.
  discounts: [['is_sale_discount_locked', 'Lock Discounts', [EMPLOYEE, SALESMAN]]],
  stock: [
    ['stock_view', 'View Stocks', ALL],
    ['stock_edit', 'Edit Stocks', SHOP],
    ['stock_margin_view', 'View Margins', MANAGERS],
    ['margin_view', 'View Margins while Billing', MANAGERS],
  ],
  purchase: [
    ['purchase_view', 'View Purchases', MANAGERS],
    ['purchase_by_date_view', 'View Purchases by Date', MANAGERS],
    ['purchase_margin_view', 'View Margins', MANAGERS],
  ],
  expense: [['expense_view', 'View Expenses', MANAGERS]],
  reports: [['business_reports_view', 'View Business Reports', MANAGERS]],
  cash_and_bank: [['cash_and_bank_view', 'View Cash and Bank', MANAGERS]],
};

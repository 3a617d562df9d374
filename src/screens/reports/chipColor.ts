const colors: Record<string, string> = {
  purchase: '#7024C4',
  sales: '#EF0078',
  payments: '#A10085',
  stock: '#008FEB',
  party: '#04AE7B',
};

/** Of a category, by its name in lower case. */
export const businessReportsChipColor = (name?: string) => (name && colors[name]) || '#FF5C00';

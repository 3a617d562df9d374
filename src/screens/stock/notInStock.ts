/** What only an item of the business's own stock can keep, such as a picture or a rack, is refused so. */
export const NOT_IN_STOCK = 'Product Not in Stock';

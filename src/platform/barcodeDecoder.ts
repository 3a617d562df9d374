/** A phone has its own decoder. */
export const prepareBarcodeDecoder = async () => {};

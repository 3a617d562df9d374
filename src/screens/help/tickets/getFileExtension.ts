/** The letters, digits and underscores with which an address ends. */
export const getFileExtension = (address?: string | null): string => /\w*$/.exec(address ?? '')![0];

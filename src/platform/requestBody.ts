export const toRequestBody = (text: string): string | Promise<Blob> => text;

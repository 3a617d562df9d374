export const toRequestBody = (text: string): string | Promise<BodyInit> => text;

/** What a failure of the phone says of itself. */
export const errorText = (error: unknown): string => (error instanceof Error ? error.message : String(error));

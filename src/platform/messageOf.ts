/** What an error says, or an empty text for anything else that was thrown. */
export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : '');

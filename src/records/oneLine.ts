/** A text without breaks, and with one blank where there were several. */
export const oneLine = (text: string): string => text.replace(/\s+/g, ' ').trim();

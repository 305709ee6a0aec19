/** Lines that follow each other would be one in Markdown, whoever speaks. */
export const transcriptAsMarkdown = (transcription: string): string =>
  transcription.replace(/\n+/g, '\n\n');

/** The words of a text file. Older programs, and spreadsheets to this day, write accents in other ways than UTF-8. */
export function decodedText(file: Uint8Array): string {
  const isUtf16 = file[0] === 0xff && file[1] === 0xfe;
  try {
    return new TextDecoder(isUtf16 ? 'utf-16le' : 'utf-8', { fatal: true }).decode(file);
  } catch {
    return decodedAs('windows-1252', file);
  }
}

/** Read in one go, Node takes the quotes, dashes and "€" of older pages for control signs. */
export function decodedAs(charset: string, file: Uint8Array): string {
  const decoder = new TextDecoder(charset);
  return decoder.decode(file, { stream: true }) + decoder.decode();
}

/** The same of a file that somebody brings along. */
export const textOfFile = async (file: Blob): Promise<string> =>
  decodedText(new Uint8Array(await file.arrayBuffer()));

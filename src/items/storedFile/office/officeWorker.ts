import { readWorkbook, type Sheet } from '../../../records/office/readWorkbook';
import { MOST_ROWS, readTable } from './readTable';
import { readWordFile } from './readWordFile';

export interface OfficeFile {
  kind: 'word' | 'sheet';
  file: ArrayBuffer;
  locale: string;
}

/** Null where it can't be read. */
export type OfficeContents = { html: string } | { sheets: Sheet[] } | null;

self.addEventListener('message', async ({ data }: MessageEvent<OfficeFile>) => {
  const contents = await read(data).catch((error) => {
    console.warn('[office]', error);
    return null;
  });
  self.postMessage(contents);
});

async function read({ kind, file, locale }: OfficeFile): Promise<OfficeContents> {
  const bytes = new Uint8Array(file);
  if (kind === 'word') return { html: await readWordFile(bytes) };
  const isPacked = bytes[0] === 0x50 && bytes[1] === 0x4b;
  return {
    sheets: isPacked ? readWorkbook(bytes, { locale, mostRows: MOST_ROWS }) : readTable(bytes),
  };
}

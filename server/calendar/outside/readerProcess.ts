import { type IcsContent, type IcsFile, type IcsReader, readIcs } from './readIcs';

export interface ReadingOrder {
  files: IcsFile[];
  reader: IcsReader;
}

process.once('message', ({ files, reader }: ReadingOrder) => {
  const read = files.map((file): IcsContent | null => {
    try {
      return readIcs(file, reader);
    } catch (error) {
      console.error('[calendars] a file:', error instanceof Error ? error.message : error);
      return null;
    }
  });
  process.send?.(read, () => process.exit());
});

import { answerOf, startProcess } from '../../ownProcess';
import { isReadable } from './fileText';

export interface ForeignFile {
  path: string;
  name: string;
}
/** Null where the file has none, or can't be read. */
export type ForeignText = string | null;

const reader = new URL('./fileProcess.ts', import.meta.url);
/** For one file. */
const LONGEST = 20_000;
const MEGABYTES = 512;

/**
 * The words of stored files, in their order. They are read in a process of its own with little time and
 * memory: one that takes more, or is made to, costs nobody anything but its own words.
 */
export async function readForeignFiles(
  files: readonly ForeignFile[],
  longest = LONGEST,
): Promise<ForeignText[]> {
  const start = () => startProcess(reader, [], [`--max-old-space-size=${MEGABYTES}`]);
  let child = files.some(isReadable) ? start() : null;
  const texts: ForeignText[] = [];
  try {
    for (const { path, name } of files) {
      if (!child || !isReadable({ name })) {
        texts.push(null);
        continue;
      }
      const answer = answerOf<ForeignText>(child, longest);
      child.send({ path, name } satisfies ForeignFile);
      texts.push(
        await answer.catch((error) => {
          console.error('[documents] unreadable file', name, error);
          child = start();
          return null;
        }),
      );
    }
  } finally {
    child?.kill();
  }
  return texts;
}

import { lanes } from '../lanes';
import { answerOf, ProcessEnded, startProcess } from '../ownProcess';
import { refuse } from '../refusal';
import { type Given, type Read, type Reading, readings } from './readings';

const PROGRAM = new URL('./process.ts', import.meta.url);
/** Letters that are read in less time than a process takes to begin. */
const SHORT = 400_000;
const LONGEST = 20_000;
const MEGABYTES = 1024;
const inLane = lanes(2);

/**
 * Reads texts of a workspace. Long ones would hold up everybody: they are read in a process of its own, which ends
 * where it takes too long. So nobody may ask for this inside of a transaction.
 */
export async function readTexts<Name extends Reading>(
  name: Name,
  given: Given<Name>,
  { workspaceId, letters }: { workspaceId: string; letters: number },
): Promise<Read<Name>> {
  if (letters <= SHORT) {
    const read = readings[name] as (given: Given<Name>) => Read<Name>;
    return read(given);
  }
  return inLane(workspaceId, async () => {
    const child = startProcess(PROGRAM, [], [`--max-old-space-size=${MEGABYTES}`]);
    try {
      child.send({ name, given });
      return await answerOf<Read<Name>>(child, LONGEST);
    } catch (error) {
      if (!(error instanceof ProcessEnded)) throw error;
      return refuse(413, 'Es demasiado texto para leerlo de una vez.');
    } finally {
      child.kill('SIGKILL');
    }
  });
}

export const lettersOf = (texts: readonly string[]): number =>
  texts.reduce((sum, text) => sum + text.length, 0);

import { lanes } from '../../lanes';
import { answerOf, ProcessEnded, startProcess } from '../../ownProcess';
import { ToolError } from '../../tools/ask';
import type { IcsContent, IcsFile, IcsReader } from './readIcs';
import type { RemoteEvent } from './remote';

const PROGRAM = new URL('./readerProcess.ts', import.meta.url);
const LONGEST = 30_000;
const MEGABYTES = 512;
/** However many calendars people connect, few are read at the same time, and one of each person. */
const inLane = lanes(3);

export class TookTooLong extends ToolError {}

/** Reads calendar files where a rule that never ends can hold up nobody. Null for each that is none. */
export const readFiles = async (
  files: IcsFile[],
  reader: IcsReader,
): Promise<(IcsContent | null)[]> =>
  files.length === 0 ? [] : inLane(reader.person, () => readApart(files, reader));

async function readApart(files: IcsFile[], reader: IcsReader) {
  const child = startProcess(PROGRAM, [], [`--max-old-space-size=${MEGABYTES}`]);
  try {
    child.send({ files, reader });
    return await answerOf<(IcsContent | null)[]>(child, LONGEST);
  } catch (error) {
    if (!(error instanceof ProcessEnded)) throw error;
    throw new TookTooLong('rechazo', 'Ese calendario es demasiado grande para leerlo.');
  } finally {
    child.kill('SIGKILL');
  }
}

/** Events whose rules are only lines yet, with the days that those name. */
export async function withRecurrences(
  events: RemoteEvent[],
  reader: IcsReader,
): Promise<RemoteEvent[]> {
  const series = events.filter(({ rule }) => rule);
  const files = series.map(({ id, rule, start_date, start_time, time_zone }) => {
    const day = start_date.replaceAll('-', '');
    const start = start_time
      ? `DTSTART;TZID=${time_zone}:${day}T${start_time.replace(':', '')}00`
      : `DTSTART;VALUE=DATE:${day}`;
    const lines = ['BEGIN:VCALENDAR', 'BEGIN:VEVENT', start, rule, 'END:VEVENT', 'END:VCALENDAR'];
    return { id, text: lines.join('\r\n') };
  });
  const read = await readFiles(files, reader);
  const known = new Map(
    read.flatMap((file) => file?.events ?? []).map((event) => [event.id, event]),
  );
  return events.map((event) => {
    const { recurrence, rule } = known.get(event.id) ?? { recurrence: null, rule: null };
    return event.rule ? { ...event, recurrence, rule } : event;
  });
}

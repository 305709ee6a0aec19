import { horaDeFecha, isoDay } from './days';

/** What a line can be declared as: a task, something already done, a decision, a reminder. */
export type LineClass = 'T' | 'M' | 'D' | 'R';

const WRITTEN: Record<Exclude<LineClass, 'R'>, string> = { T: '✅', M: '🏁', D: '📌' };

/** Spaces, then perhaps a bullet or a number. A zero-width space holds an otherwise empty line open. */
const LIST_PREFIX = /^[\s\u200b]*(?:(?:[-*•]|\d+[.)])[ \t]+)?/;

const DECLARED = '(?:✅|☑\ufe0f|✔\ufe0f|🏁|📌)\\s*';
const DAY = '(?:\\d{4}-\\d{2}-\\d{2}|\\d{1,2}/\\d{1,2})\\s+';
const REMINDER = `(?:⏰|⏱\ufe0f|🔔)\\s*(?:${DAY})?\\d{1,2}:\\d{2}(?!\\d)(?: ?(?:hs?|[aApP][.]?[mM][.]?)(?![a-zA-Z]))?\\s*(?:[—–-]\\s*)?`;
const MARKER = new RegExp(`^(?:${DECLARED}|${REMINDER})`);

/**
 * Where the marker of a line stands: after its bullet or number. Without one, both ends are the same.
 * Lengths are those of JavaScript texts.
 */
export function markerSpan(text: string): { desde: number; hasta: number } {
  const desde = LIST_PREFIX.exec(text)?.[0].length ?? 0;
  return { desde, hasta: desde + markerLength(text.slice(desde)) };
}

/** How much of a text its marker takes up, where it begins with one. */
export const markerLength = (text: string): number => MARKER.exec(text)?.[0].length ?? 0;

interface When {
  instante?: Date | null;
  /** The day of the note, which a reminder doesn't repeat. */
  noteDate?: string | null;
  /** Names another day whole, where readers may take 03/01 for the first of March. */
  wholeDay?: boolean;
}

/** The marker that declares a line, with the space after it. Nothing for a reminder without a time. */
export function markerText(
  cls: LineClass | null | undefined,
  { instante, noteDate, wholeDay = false }: When = {},
): string {
  if (cls === 'R') return instante ? `⏰ ${momentText(instante, noteDate, wholeDay)} — ` : '';
  return cls && Object.hasOwn(WRITTEN, cls) ? `${WRITTEN[cls]} ` : '';
}

function momentText(
  instante: Date,
  noteDate: string | null | undefined,
  wholeDay: boolean,
): string {
  const time = horaDeFecha(instante);
  const day = isoDay(instante);
  if (!noteDate || day === noteDate) return time;
  const [year, month, date] = day.split('-');
  return noteDate.startsWith(`${year}-`) && !wholeDay
    ? `${date}/${month} ${time}`
    : `${day} ${time}`;
}

export interface ReminderPreset {
  key: 'media' | 'h1' | 'm15' | 'h3' | 'manana';
  instante: Date;
  /** Hours and minutes. */
  corto: string;
}

/** The times that a reminder menu offers; `posponer`, those for one that has just rung. */
export function reminderPresets(now = new Date(), { posponer = false } = {}): ReminderPreset[] {
  const inMinutes = (minutes: number) => {
    const time = new Date(now);
    time.setMinutes(time.getMinutes() + minutes, 0, 0);
    return time;
  };
  const tomorrow = new Date(now);
  tomorrow.setDate(tomorrow.getDate() + 1);
  tomorrow.setHours(9, 0, 0, 0);
  const offered: [ReminderPreset['key'], Date][] = posponer
    ? [
        ['m15', inMinutes(15)],
        ['h1', inMinutes(60)],
        ['h3', inMinutes(180)],
      ]
    : [
        ['media', inMinutes(30 - (now.getMinutes() % 30))],
        ['h1', inMinutes(60)],
      ];
  return [...offered, ['manana', tomorrow] as const].map(([key, instante]) => ({
    key,
    instante,
    corto: horaDeFecha(instante),
  }));
}

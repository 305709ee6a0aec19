import { dosCifras, hourOfDay } from '../records/durations';

/** A typed or pasted time ("930", "9.30", "9:5", "3:30 pm") as HH:MM, or null when it holds no digit. */
export function parseHora(text: unknown): string | null {
  const trimmed = String(text ?? '').trim();
  const half = /\d\s*([ap])\.?\s*m(?!\p{L})/iu.exec(trimmed)?.[1];
  const parts = /^(\d{1,2})\s*:\s*(\d{0,2})/.exec(trimmed);
  if (parts) return horaDe(hourOfDay(Number(parts[1]), half), Number(parts[2]));

  const digits = trimmed.replace(/\D/g, '');
  if (!digits) return null;
  const split = digits.length === 3 ? 1 : 2;
  return horaDe(
    hourOfDay(Number(digits.slice(0, split)), half),
    Number(digits.slice(split, split + 2)),
  );
}

const horaDe = (hours: number, minutes: number) =>
  `${dosCifras(Math.min(hours, 23))}:${dosCifras(Math.min(minutes, 59))}`;

import { dosCifras } from '../records/durations';

/** A typed or pasted time ("930", "9.30", "9:5") as HH:MM, or null when it holds no digit. */
export function parseHora(text: unknown): string | null {
  const trimmed = String(text ?? '').trim();
  const parts = /^(\d{1,2})\s*:\s*(\d{0,2})/.exec(trimmed);
  if (parts) return horaDe(Number(parts[1]), Number(parts[2]));

  const digits = trimmed.replace(/\D/g, '');
  if (!digits) return null;
  const split = digits.length === 3 ? 1 : 2;
  return horaDe(Number(digits.slice(0, split)), Number(digits.slice(split, split + 2)));
}

const horaDe = (hours: number, minutes: number) =>
  `${dosCifras(Math.min(hours, 23))}:${dosCifras(Math.min(minutes, 59))}`;

import { escribirFecha, traducir } from '../../i18n';
import type { DocBackup } from '../../records/document';

export interface SavedVersion extends DocBackup {
  /** What the server calls it. */
  slot: string;
}

/** The newest first, and of those that say the same, or were saved in the same minute, the newest alone. */
export function shownVersions(backups: Record<string, DocBackup> | undefined): SavedVersion[] {
  const seen = new Set<string>();
  return Object.entries(backups ?? {})
    .map(([slot, backup]) => ({ slot, ...backup }))
    .filter(({ content, saved_at }) => typeof content === 'string' && saved_at)
    .toSorted((a, b) => Date.parse(b.saved_at) - Date.parse(a.saved_at))
    .filter(({ content, saved_at }) => {
      const marks = [`text ${content}`, `time ${momentOf(saved_at)}`];
      if (marks.some((mark) => seen.has(mark))) return false;
      for (const mark of marks) seen.add(mark);
      return true;
    });
}

export const momentOf = (savedAt: string): string =>
  escribirFecha(savedAt, {
    day: '2-digit',
    month: '2-digit',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  }) ?? '';

export function timeSince(savedAt: string, now = Date.now()): string {
  const minutes = Math.round((now - Date.parse(savedAt)) / 60_000);
  if (minutes < 2) return traducir('Hace menos de 2 minutos');
  if (minutes < 60) return traducir('Hace {{n}} minutos', { n: minutes });
  const hours = Math.round(minutes / 60);
  if (hours === 1) return traducir('Hace 1 hora');
  if (hours < 24) return traducir('Hace {{n}} horas', { n: hours });
  const days = Math.round(hours / 24);
  return days === 1 ? traducir('Hace 1 día') : traducir('Hace {{n}} días', { n: days });
}

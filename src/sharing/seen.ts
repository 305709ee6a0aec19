import { sendWindowEvent } from '../backend/windowEvents';
import { readText, writeText } from '../platform/storage';

const SEEN_KEY = 'qv_compartidos_visto';

/** When the person last looked at what others share with them. Nothing is new before the first look. */
export function vistoCompartidos(): string | null {
  const seen = readText(SEEN_KEY);
  if (seen) return seen;
  const now = new Date().toISOString();
  return writeText(SEEN_KEY, now) ? now : null;
}

export function marcarCompartidosVistos(): void {
  writeText(SEEN_KEY, new Date().toISOString());
  sendWindowEvent('qv:compartidos-visto');
}

interface Compartido {
  clave: string;
  shared_at?: string | null;
}

/** The keys of what was shared after that. */
export function nuevosDesde(
  items: readonly Compartido[] | null | undefined,
  seen: string | null | undefined,
): Set<string> {
  // A time that can't be read comes after none.
  const since = Date.parse(seen ?? '');
  const recent = (items ?? []).filter((item) => Date.parse(item.shared_at ?? '') > since);
  return new Set(recent.map(({ clave }) => clave));
}

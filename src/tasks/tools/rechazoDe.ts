import { traducir } from '../../i18n';

const TOLD_MS = 10_000;

const told = new Map<string, number>();

/** Why a tool didn't take a change of this task, where nobody has just been told. */
export function rechazoDe(title: string, errors: readonly string[]): string | null {
  const own = `${title}: `;
  const error = errors.find((each) => each.startsWith(own));
  if (!error || Date.now() - (told.get(error) ?? 0) < TOLD_MS) return null;
  told.set(error, Date.now());
  return traducir(error.slice(own.length));
}

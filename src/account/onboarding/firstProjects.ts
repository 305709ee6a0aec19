import { isRecord } from '../../records/isRecord';
import { normalizarNombre } from '../../records/names';

export const MAX_PRIMEROS_PROYECTOS = 3;
export const LARGO_MAX_PROYECTO = 60;

/** The projects named in the typed texts: cleaned, each once, in the spelling typed first. */
export function primerosProyectos(typed: readonly string[]): string[] {
  const byName = new Map<string, string>();
  for (const text of typed) {
    const name = text.replace(/\s+/g, ' ').trim().slice(0, LARGO_MAX_PROYECTO).trim();
    const key = normalizarNombre(name);
    if (key && !byName.has(key)) byName.set(key, name);
  }
  return [...byName.values()].slice(0, MAX_PRIMEROS_PROYECTOS);
}

export function yaCreado(name: string, created: readonly string[]): boolean {
  const key = normalizarNombre(name);
  return key !== '' && created.some((other) => normalizarNombre(other) === key);
}

export function sinLosCreados(names: readonly string[], created: readonly string[]): string[] {
  return names.filter((name) => !yaCreado(name, created));
}

/** Which of the sent names the server confirms; it answers a list, or one inside `data`. */
export function losQueQuedaron(names: readonly string[], reply: unknown): string[] {
  const data = isRecord(reply) && Array.isArray(reply.data) ? reply.data : reply;
  const entities: unknown[] = Array.isArray(data) ? data : [];
  const confirmed = entities.map((entity) =>
    isRecord(entity) ? String(entity.canonical_name ?? '') : '',
  );
  return names.filter((name) => yaCreado(name, confirmed));
}

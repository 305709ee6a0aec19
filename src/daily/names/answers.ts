import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import type { Respuesta } from './matchNames';

/** Who somebody said is meant by the names of a day: its closing asks for the same, maybe tomorrow. */

const keyOf = (workspaceId: string) => `qv_quien_es_${workspaceId}`;
const MOST_DAYS = 60;

function read(workspaceId: string): Record<string, Record<string, Respuesta>> {
  const stored = readJson(keyOf(workspaceId));
  return isRecord(stored) ? (stored as Record<string, Record<string, Respuesta>>) : {};
}

export const leerRespuestas = (workspaceId: string, date: string): ReadonlyMap<string, Respuesta> =>
  new Map(Object.entries(read(workspaceId)[date] ?? {}));

export function guardarRespuesta(
  workspaceId: string,
  date: string,
  rawName: string,
  respuesta: Respuesta,
): void {
  const days = read(workspaceId);
  const answer =
    respuesta === 'skipped'
      ? respuesta
      : { canonical_name: respuesta.canonical_name, type: respuesta.type };
  const changed = { ...days, [date]: { ...days[date], [rawName]: answer } };
  const kept = Object.keys(changed).sort().slice(-MOST_DAYS);
  writeJson(keyOf(workspaceId), Object.fromEntries(kept.map((day) => [day, changed[day]])));
}

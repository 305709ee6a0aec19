import { readJson, writeJson } from '../../platform/storage';
import { objectsIn } from '../../records/richContent';
import type { NamedEntity } from './localEntities';

/** Whom the notes of each day name, kept on the device: older days are read only when somebody scrolls there. */
export type NamesByDay = ReadonlyMap<string, readonly NamedEntity[]>;

const keyOf = (workspaceId: string) => `kb_entities_local_v2_${workspaceId}`;

export function readNames(workspaceId: string): NamesByDay {
  const days = new Map<string, NamedEntity[]>();
  for (const { date, ...entity } of objectsIn<Partial<NamedEntity> & { date?: string }>(
    readJson(keyOf(workspaceId)),
  )) {
    if (!date || !entity.canonical_name) continue;
    days.set(date, [...(days.get(date) ?? []), entity as NamedEntity]);
  }
  return days;
}

export const keepNames = (workspaceId: string, names: NamesByDay) =>
  writeJson(
    keyOf(workspaceId),
    [...names].flatMap(([date, entities]) => entities.map((entity) => ({ ...entity, date }))),
  );

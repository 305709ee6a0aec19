/*
 * Tells whether a relation joins two rows, comparing ids as strings so that 5 and '5' match.
 */
import type { RowId } from '../../backend/events';
import type { EntityRelation } from '../../records/atlas';

/** Whichever way it runs. */
export function isBetween(relation: EntityRelation, one: RowId, other: RowId): boolean {
  const ends = [String(relation.from_entity_id), String(relation.to_entity_id)];
  return ends.includes(String(one)) && ends.includes(String(other));
}

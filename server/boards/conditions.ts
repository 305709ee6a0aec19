import type { CondicionDeTablero, NodoDeCondicion } from '../../src/records/conditions';
import { join, type SqlText, sql } from '../database/sql';

/**
 * Which tasks a board lets in, as a condition on `tasks`. A leaf without an entity and a group
 * without leaves count for nothing; a board without conditions shows every task, and whoever
 * shares it was asked about that.
 */
export function isInBoard(definition: { condiciones?: CondicionDeTablero }): SqlText {
  const root = definition.condiciones?.raiz;
  return (root && condition(root)) ?? sql`true`;
}

function condition(node: NodoDeCondicion): SqlText | null {
  if (!('hijos' in node)) return node.clave ? isAbout(node.clave) : null;
  const inside = node.hijos.map(condition).filter((each) => each !== null);
  if (inside.length === 0) return null;
  return sql`(${join(inside, node.op === 'any' ? ' or ' : ' and ')})`;
}

function isAbout(entityId: string): SqlText {
  const id = Number(entityId);
  if (!Number.isSafeInteger(id)) return sql`false`;
  return sql`tasks.id in (select task_id from task_entities where entity_id = ${id})`;
}

import { normalizarTablero } from '../../src/records/board';
import { hojasDeCondicion } from '../../src/records/conditions';
import type { Herramienta } from '../../src/records/task';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { CONDITIONS } from '../limits';
import { refuse } from '../refusal';
import { hasConditions, requireAccepted } from './guards';
import { boardOf } from './stored';

/** Far more than anybody's conditions and columns take. */
const LARGEST = 200_000;

interface Saved {
  workspaceId: string;
  ownerId: string;
  /** The server's own copy where there is one; else it is found by the board's id among the owner's. */
  boardId?: string | undefined;
  tablero: unknown;
  acceptsAll?: boolean | undefined;
  acceptedTools?: readonly Herramienta[] | undefined;
}

/**
 * Stores what a board shows from now on. Those who have it already see no more of it than its owner
 * agreed to: such a rule is refused, and they keep the old one.
 */
export async function saveBoard(db: Database, saved: Saved): Promise<string> {
  const { id: prefId, nombre, ...definition } = normalizarTablero(saved.tablero);
  const stored = json(definition);
  if (hojasDeCondicion(definition.condiciones).length > CONDITIONS) {
    refuse(413, 'Un tablero puede tener hasta 50 condiciones.');
  }
  if (JSON.stringify(definition).length > LARGEST) refuse(413, 'El tablero es demasiado grande.');
  const { id } = saved.boardId
    ? await db.one<{ id: string }>(sql`
        update boards set name = ${nombre}, definition = ${stored}, updated_at = now()
        where id = ${saved.boardId} returning id`)
    : await db.one<{ id: string }>(sql`
        insert into boards (workspace_id, owner_id, pref_id, name, definition)
        values (${saved.workspaceId}, ${saved.ownerId}, ${prefId}, ${nombre}, ${stored})
        on conflict (workspace_id, owner_id, pref_id) do update
          set name = excluded.name, definition = excluded.definition, updated_at = now()
        returning id`);
  // Agreeing to share everything holds until the board has conditions.
  const isWhole = !hasConditions(await boardOf(db, id));
  await db.run(sql`
    update boards set accepts_all = ${isWhole} and (accepts_all or ${saved.acceptsAll ?? false})
    where id = ${id}`);
  if (await isShared(db, id)) await requireAccepted(db, id, { tools: saved.acceptedTools });
  return id;
}

async function isShared(db: Database, id: string): Promise<boolean> {
  return (await db.maybe(sql`select 1 from shares where board_id = ${id}`)) !== null;
}

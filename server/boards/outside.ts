import type { ResumenDeExternas } from '../../src/records/sharing';
import type { Herramienta } from '../../src/records/task';
import { HERRAMIENTAS } from '../../src/records/taskReadOnly';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { isOpen } from '../tasks/list';
import { type Board, isShownOn, livesIn, namedOn } from './stored';

/** What of a board lives in outside tools, and what its owner decided about that. */
export async function outsideOf(db: Database, board: Board): Promise<ResumenDeExternas> {
  const whole = { ...board, without_outside: false };
  const counts = await db.one<Record<Herramienta, number>>(sql`
    select count(*) filter (where ${livesIn.clickup}) as clickup,
      count(*) filter (where ${livesIn.jira}) as jira
    from tasks where ${isOpen} and ${isShownOn(whole)}`);
  const entidades = await db.many<ResumenDeExternas['entidades'][number]>(sql`
    select canonical_name as nombre, external_source as herramienta from knowledge_entities
    where workspace_id = ${board.workspace_id} and external_source is not null
      and id = any(${namedOn(board)}::bigint[]) and deleted_at is null
    order by canonical_name`);
  const herramientas = HERRAMIENTAS.filter(
    (tool) => counts[tool] > 0 || entidades.some(({ herramienta }) => herramienta === tool),
  );
  return {
    hay: herramientas.length > 0,
    herramientas,
    ...counts,
    entidades,
    confirmadas: herramientas.every((tool) => board.accepted_tools.includes(tool)),
    sinExternas: board.without_outside,
  };
}

import { contarCondiciones } from '../../src/records/conditions';
import type { Herramienta } from '../../src/records/task';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { outsideOf } from './outside';
import { type Board, boardOf } from './stored';

/** What an owner agrees to when sharing a board. It is remembered, so nobody is asked twice. */
export interface Acceptance {
  /** All tasks of the workspace, where the board has no conditions. */
  all?: boolean | undefined;
  /** Tasks of these outside tools. */
  tools?: readonly Herramienta[] | undefined;
}

export const hasConditions = ({ definition: { condiciones } }: Board): boolean =>
  condiciones !== undefined && contarCondiciones({ condiciones }) > 0;

/** Refuses to let others see more of a board than its owner agreed to. */
export async function requireAccepted(
  db: Database,
  boardId: string,
  { all = false, tools = [] }: Acceptance,
): Promise<void> {
  await db.run(sql`
    update boards set accepts_all = accepts_all or ${all},
      accepted_tools = array(select distinct unnest(accepted_tools || ${[...tools]}::text[]))
    where id = ${boardId}`);
  const board = await boardOf(db, boardId);
  if (!hasConditions(board) && !board.accepts_all) {
    refuse(
      409,
      'Este tablero no tiene condiciones: quien lo reciba vería todas las tareas del espacio.',
      'sin_alcance',
    );
  }
  const resumen = await outsideOf(db, board);
  if (resumen.hay && !resumen.confirmadas && !resumen.sinExternas) {
    refuse(409, 'Este tablero trae tareas de ClickUp o Jira.', 'con_externas', { resumen });
  }
}

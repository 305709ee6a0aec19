import type { Tablero } from '../../src/records/board';
import { hojasDeCondicion } from '../../src/records/conditions';
import type { Herramienta } from '../../src/records/task';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import { isUuid } from '../rights';
import { isInBoard } from './conditions';

/** The server's copy of a board that its owner shares, or is about to. */
export interface Board {
  id: string;
  workspace_id: string;
  owner_id: string;
  name: string;
  /** What its owner stored, without the id that it has there. */
  definition: Partial<Omit<Tablero, 'id' | 'nombre'>>;
  /** What the owner was asked about and agreed to. */
  accepts_all: boolean;
  accepted_tools: Herramienta[];
  without_outside: boolean;
}

export async function boardOf(db: Database, id: string): Promise<Board> {
  const board = isUuid(id)
    ? await db.maybe<Board>(sql`
        select id, workspace_id, owner_id, name, definition, accepts_all, accepted_tools,
          without_outside
        from boards where id = ${id}`)
    : null;
  return board ?? refuse(404, 'El tablero no existe o ya no está.');
}

/** The entities that its conditions ask for. */
export function namedOn({ definition: { condiciones } }: Pick<Board, 'definition'>): number[] {
  const named = condiciones ? hojasDeCondicion(condiciones).map(({ clave }) => Number(clave)) : [];
  return [...new Set(named.filter((id) => id > 0 && Number.isSafeInteger(id)))];
}

/** What ties a task to the outside tool that it lives in. */
export const livesIn: Record<Herramienta, SqlText> = {
  clickup: sql`tasks.outside ? 'clickup_list'`,
  jira: sql`tasks.outside ? 'jira_issue'`,
};

export const livesOutside = sql`(${livesIn.clickup} or ${livesIn.jira})`;

/** Which tasks a board shows to everybody who has it. */
export function isShownOn({ workspace_id, definition, without_outside }: Board): SqlText {
  return sql`tasks.workspace_id = ${workspace_id} and ${isInBoard(definition)}
    and not (${without_outside}::boolean and ${livesOutside})`;
}

import { z } from 'zod';
import { isoDay } from '../../../src/records/days';
import type { CrearEn } from '../../../src/records/outsideTools';
import type { TableroPromovido } from '../../../src/records/sharing';
import { HERRAMIENTAS } from '../../../src/records/taskReadOnly';
import { tellGuests } from '../../boards/following';
import { tellOfGuests } from '../../boards/guests';
import { outsideOf } from '../../boards/outside';
import { canManageBoard, canOpenBoard } from '../../boards/rights';
import { saveBoard } from '../../boards/saving';
import { type Board, boardOf } from '../../boards/stored';
import { tasksOn, wayInto } from '../../boards/tasks';
import type { Database } from '../../database/database';
import { assignments, json, sql } from '../../database/sql';
import { serverFunction } from '../../frame';
import { inWorkspace, text } from '../../input';
import { allows, can } from '../../rights';
import { tellChanged } from '../../sharing/notices';
import { peopleWith } from '../../sharing/shares';
import { thingOf } from '../../sharing/things';
import { noteBroughtFiles } from '../../storage/named';
import { changeTask, day, initialState, title } from '../../tasks/changes';
import { readTask } from '../../tasks/list';
import { link } from '../../tasks/relations';
import { placeForNew } from '../../tools/asGuest';
import { ownTools } from '../../tools/guests';

const board = { board_id: z.string() };
const tools = z.array(z.enum(HERRAMIENTAS)).nullish();
const saved = {
  action: z.literal('save'),
  tablero: z.record(z.string(), z.unknown()),
  confirmar_todo: z.boolean().default(false),
  herramientas: tools,
};

/** Boards that live on the server because their owner shares them. */
export const manageBoards = serverFunction({
  name: 'manage-boards',
  input: z.union([
    z.discriminatedUnion('action', [
      inWorkspace.extend({ action: z.literal('own') }),
      z.object({ action: z.literal('summary'), ...board }),
      z.object({
        action: z.literal('decide'),
        ...board,
        herramientas_confirmadas: tools,
        sin_externas: z.boolean().optional(),
      }),
      z.object({ action: z.literal('delete'), ...board }),
      z.object({
        action: z.literal('tasks'),
        ...board,
        local_date: z.iso.date().default(() => isoDay()),
      }),
      z.object({
        action: z.literal('create_task'),
        ...board,
        title,
        description: text.nullish(),
        due_date: day.optional(),
        ...initialState.shape,
      }),
    ]),
    z.object({ ...saved, ...board }),
    inWorkspace.extend(saved),
  ]),
  right(input) {
    if (!('board_id' in input))
      return can(input.action === 'own' ? 'read' : 'write', input.workspace_id);
    if (input.action === 'tasks') return canOpenBoard('read', input.board_id);
    if (input.action === 'create_task') return canOpenBoard('write', input.board_id);
    return canManageBoard(input.board_id);
  },
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    const changed = (id: string) => afterCommit(() => tellGuests(services.channels, id));
    switch (input.action) {
      case 'own':
        return ownBoards(db, workspaceId, user.id);
      case 'save': {
        const boardId = await saveBoard(db, {
          workspaceId,
          ownerId: user.id,
          boardId: 'board_id' in input ? input.board_id : undefined,
          tablero: input.tablero,
          acceptsAll: input.confirmar_todo,
          acceptedTools: input.herramientas ?? [],
        });
        await tellOfGuests({ db, services, afterCommit }, boardId);
        return { board_id: boardId };
      }
      case 'summary':
        return outsideOf(db, await boardOf(db, input.board_id));
      case 'decide': {
        const { board_id: id, herramientas_confirmadas: accepted, sin_externas: without } = input;
        const decided = {
          accepted_tools: accepted ?? undefined,
          without_outside: without,
          updated_at: sql`now()`,
        };
        await db.run(sql`update boards set ${assignments(decided)} where id = ${id}`);
        changed(id);
        return outsideOf(db, await boardOf(db, id));
      }
      case 'delete': {
        const people = await peopleWith(db, await thingOf(db, 'board', input.board_id));
        await db.run(sql`delete from boards where id = ${input.board_id}`);
        afterCommit(() => tellChanged(services, people));
        changed(input.board_id);
        return;
      }
      case 'tasks': {
        const asked = { db, userId: user.id };
        const mayWrite = await allows(canOpenBoard('write', input.board_id), asked);
        const guestId = (await allows(can('write', workspaceId), asked)) ? null : user.id;
        const shown = { mayWrite, today: input.local_date, guestId };
        const opened = await boardOf(db, input.board_id);
        return {
          board: { crearEn: guestId && mayWrite ? await alsoCreatedIn(db, opened, guestId) : null },
          ...(await tasksOn(db, opened, shown)),
        };
      }
      case 'create_task': {
        const opened = await boardOf(db, input.board_id);
        const about = await wayInto(db, opened);
        // Guests decide themselves whether it goes to the owner's tool, and with their own account.
        const isGuests = !(await allows(can('write', workspaceId), { db, userId: user.id }));
        const staysHere = isGuests && (await placeForNew(db, opened)) ? STAYS_HERE : {};
        const { id } = await db.one<{ id: number }>(sql`
          insert into tasks
            (workspace_id, title, description, due_date, created_by, source_type, outside)
          values (${workspaceId}, ${input.title}, ${input.description ?? null},
            ${input.due_date ?? null}, ${user.id}, 'board', ${json(staysHere)})
          returning id`);
        const by = { userId: user.id, workspaceId };
        await noteBroughtFiles(db, { type: 'task', id }, by, {
          before: null,
          now: input.description,
        });
        const { status, backlog } = input;
        if (status || backlog) await changeTask(db, workspaceId, id, { status, backlog });
        await link(
          db,
          workspaceId,
          'task',
          id,
          about.map((entity) => ({ id: entity })),
        );
        announce('tasks', 'INSERT', [id]);
        return readTask(db, id);
      }
    }
  },
});

const STAYS_HERE = { clickup_target_list_id: 'none', jira_target_project_id: 'none' };

/** Where the board's new tasks also go, if the guest wants that and has an account there. */
async function alsoCreatedIn(
  db: Database,
  opened: Board,
  guestId: string,
): Promise<CrearEn | null> {
  const place = await placeForNew(db, opened);
  if (!place) return null;
  const { tool: herramienta, name: nombre, is_down } = place;
  const usable = (await ownTools(db, guestId)).has(herramienta) ? 'verificar' : 'conectar';
  return { herramienta, nombre, estado: is_down ? 'caida' : usable };
}

function ownBoards(db: Database, workspaceId: string, userId: string): Promise<TableroPromovido[]> {
  return db.many(sql`
    select pref_id, boards.id as board_id, name as nombre,
      (select count(distinct user_id) from item_access where board_id = boards.id) as colaboradores,
      coalesce(json_agg(json_build_object(
        'user_id', users.id, 'email', email, 'permission', shares.permission) order by email)
        filter (where users.id is not null), '[]') as gente,
      coalesce(json_agg(json_build_object('team_id', teams.id, 'nombre', nombre) order by nombre)
        filter (where teams.id is not null), '[]') as teams
    from boards
    left join shares on board_id = boards.id
    left join users on users.id = user_id
    left join teams on teams.id = team_id
    where workspace_id = ${workspaceId} and boards.owner_id = ${userId}
    group by boards.id order by boards.created_at`);
}

import { z } from 'zod';
import { mergePlainText } from '../../src/records/mergeContents';
import { TEMPLATE_LISTS, withOthersTemplates } from '../../src/records/ownTemplates';
import type {
  WorkspaceRecord,
  WorkspaceRole,
  WorkspaceSettings,
} from '../../src/records/workspace';
import { requireAnswerable } from '../answers';
import type { Database } from '../database/database';
import { assignments, json, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { OWN_WORKSPACES } from '../limits';
import { refuse } from '../refusal';
import { ask } from '../reports/secondReader';
import { can } from '../rights';
import { tellChanged } from '../sharing/notices';
import { peopleIn } from '../sharing/shares';
import { handOn } from '../storage/moved';
import { settingsInput, templatesBase } from '../workspaceSettings';

const workspaceType = z.enum(['personal', 'team', 'organization']);

const name = text.pipe(z.string().trim().min(1).max(200));

/** Whoever writes recaps, documents and digests also keeps the styles that they are written in. */
const STYLES: ReadonlySet<string> = new Set(TEMPLATE_LISTS);

interface WorkspaceRow {
  id: string;
  name: string;
  workspace_type: z.infer<typeof workspaceType>;
  settings: WorkspaceSettings;
  report_instructions: string | null;
  created_at: string;
}

/** With a warning for each outside tool that no longer lets the workspace in. */
const SETTINGS = sql`settings || coalesce((
  select jsonb_build_object('warnings', jsonb_agg(distinct
    jsonb_build_object('id', tool, 'level', 'warning', 'message', failure)))
  from tool_grants where workspace_id = workspaces.id and failure is not null having count(*) > 0
), '{}') as settings`;

export const getUserWorkspaces = serverFunction({
  name: 'get-user-workspaces',
  method: 'GET',
  input: z.object({}),
  run: ({ db, user }) => workspacesOf(db, user.id),
});

export const getWorkspace = serverFunction({
  name: 'get-workspace',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId }) =>
    db.one<WorkspaceRow & Pick<WorkspaceRecord, 'extra_email_answer'>>(sql`
      select id, name, workspace_type, ${SETTINGS}, report_instructions, created_at, (
        select coalesce(answer, 'asked') from digest_readers
        where workspace_id = id and email = settings ->> 'momentum_extra_email'
      ) as extra_email_answer
      from workspaces where id = ${workspaceId}`),
});

export const createWorkspace = serverFunction({
  name: 'create-workspace',
  input: z.object({
    name,
    workspace_type: workspaceType.default('personal'),
  }),
  async run({ db, user, input }) {
    const { count } = await db.one<{ count: number }>(sql`
      select count(*) from workspace_members where user_id = ${user.id} and role = 'owner'`);
    if (count >= OWN_WORKSPACES) {
      refuse(409, 'Ya tenés 200 workspaces tuyos: borrá alguno que no uses y probá de nuevo.');
    }
    const id = await addWorkspace(db, user.id, input.name, input.workspace_type);
    return (await workspacesOf(db, user.id)).find((workspace) => workspace.id === id);
  },
});

export const updateWorkspace = serverFunction({
  name: 'update-workspace',
  method: 'PUT',
  input: inWorkspace.extend({
    name: name.optional(),
    workspace_type: workspaceType.optional(),
    report_instructions: z.string().max(100_000).nullish(),
    /** What these grew from: what others wrote there since then stays. */
    instructions_base: z.string().nullish(),
    settings: settingsInput.optional(),
    /** What others wrote in the lists of templates since then stays. */
    settings_base: templatesBase.optional(),
  }),
  right: ({ workspace_id, settings = {}, settings_base: _, ...fields }) => {
    const isOfWriting =
      Object.keys(fields).length === 0 && Object.keys(settings).every((name) => STYLES.has(name));
    return can(isOfWriting ? 'write' : 'administer', workspace_id);
  },
  async run({ db, services, user, workspaceId, input, afterCommit }) {
    const { workspace_id: _, settings: given = {}, settings_base: base = {}, ...others } = input;
    const fields = await withOthersInstructions(db, workspaceId, others);
    const changed = {
      ...given,
      ...(await joinedTemplates(db, workspaceId, base, given)),
      // Digests are mailed to whoever switched them on.
      ...(given.momentum_email_enabled === true && { momentum_user_id: user.id }),
      ...('momentum_email_time' in given && { momentum_chosen_at: new Date().toISOString() }),
    };
    // The first to say it decides: texts have been read by it since.
    const { month_first, ...newest } = changed;
    const order = json(month_first === undefined ? {} : { month_first });
    const settings = sql`${order} || settings || ${json(newest)}`;
    const changes = assignments({ ...fields, settings });
    const workspace = await db.one<WorkspaceRow>(
      sql`update workspaces set ${changes} where id = ${workspaceId} returning *`,
    );
    if (month_first && workspace.settings.month_first) {
      await db.run(sql`
        update daily_notes set lines_hash = null
        where workspace_id = ${workspaceId} and closed_at is null`);
    }
    const { momentum_extra_email: email, momentum_email_enabled: isMailed } = workspace.settings;
    if ('momentum_extra_email' in given && email && isMailed) {
      const asking = () => ask(services, { workspaceId, email }, user.id);
      afterCommit(() => services.background.run('digests', asking));
    }
    return workspace;
  },
});

interface Instructions {
  report_instructions?: string | null | undefined;
  instructions_base?: string | null | undefined;
}

async function withOthersInstructions<Fields extends Instructions>(
  db: Database,
  workspaceId: string,
  { instructions_base: base, ...fields }: Fields,
) {
  const { report_instructions: own } = fields;
  if (base === undefined || own === undefined) return fields;
  const { report_instructions: others } = await db.one<Pick<WorkspaceRow, 'report_instructions'>>(
    sql`select report_instructions from workspaces where id = ${workspaceId} for update`,
  );
  return { ...fields, report_instructions: mergePlainText(own ?? '', base ?? '', others ?? '') };
}

type Templates = z.infer<typeof templatesBase>;

async function joinedTemplates(db: Database, workspaceId: string, base: Templates, own: Templates) {
  const lists = TEMPLATE_LISTS.filter((name) => base[name] && own[name]);
  if (lists.length === 0) return {};
  const { settings } = await db.one<Pick<WorkspaceRow, 'settings'>>(
    sql`select settings from workspaces where id = ${workspaceId} for update`,
  );
  return Object.fromEntries(
    lists.map((name) => [
      name,
      withOthersTemplates(base[name] ?? [], settings[name] ?? [], own[name] ?? []),
    ]),
  );
}

export const deleteWorkspace = serverFunction({
  name: 'delete-workspace',
  method: 'DELETE',
  input: inWorkspace,
  right: ({ workspace_id }) => can('own', workspace_id),
  async run({ db, services, user, workspaceId, afterCommit }) {
    const people = await peopleIn(db, [workspaceId]);
    await handOn(db, [workspaceId]);
    await db.run(sql`delete from workspaces where id = ${workspaceId}`);
    const others = people.filter((id) => id !== user.id);
    afterCommit(() => tellChanged(services, others));
  },
});

/** A new workspace with its owner. */
export async function addWorkspace(
  db: Database,
  userId: string,
  name: string,
  type: WorkspaceRow['workspace_type'],
): Promise<string> {
  const { id } = await db.one<{ id: string }>(sql`
    insert into workspaces (name, workspace_type) values (${name}, ${type}) returning id`);
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${id}, ${userId}, 'owner')`);
  return id;
}

export async function workspacesOf(db: Database, userId: string) {
  await requireAnswerable(
    db,
    sql`select octet_length(settings::text) as size
      from workspaces join workspace_members on workspace_id = id where user_id = ${userId}`,
  );
  return db.many<
    Omit<WorkspaceRow, 'report_instructions'> & { role: WorkspaceRole; member_count: number }
  >(sql`
    select workspaces.id, name, ${SETTINGS}, workspace_type, mine.role, created_at,
      (select count(*) from workspace_members where workspace_id = workspaces.id) as member_count
    from workspace_members mine join workspaces on workspaces.id = mine.workspace_id
    where mine.user_id = ${userId}
    order by created_at, workspaces.id`);
}

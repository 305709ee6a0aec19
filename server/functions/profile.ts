import { z } from 'zod';
import type { UserProfile } from '../../src/records/profile';
import type { Database } from '../database/database';
import { assignments, json, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace } from '../input';
import { PREFERENCES, WORKSPACE_PREFERENCES } from '../limits';
import { refuse } from '../refusal';
import { can } from '../rights';

const text = (longest: number) => z.string().max(longest).nullish();

/** What other people see has columns of its own; preferences are kept as they come. */
const named = {
  first_name: text(100),
  last_name: text(100),
  full_name: text(200),
  description: text(5000),
  language: z.enum(['es', 'en']).nullish(),
};
const preferences = {
  dark_theme_variant: z.enum(['dark-blue', 'dark-gray', 'black']).nullish(),
  pomodoro_prefs: z.record(z.string(), z.unknown()).nullish(),
  planner_prefs: z.record(z.string(), z.unknown()).nullish(),
  notification_prefs: z.record(z.string(), z.unknown()).nullish(),
};

export const getUserProfile = serverFunction({
  name: 'get-user-profile',
  method: 'GET',
  input: z.object({}),
  run: ({ db, user }) => profileOf(db, user.id),
});

export const updateUserProfile = serverFunction({
  name: 'update-user-profile',
  method: 'PUT',
  input: z.object({ ...named, ...preferences }),
  async run({ db, user, input }) {
    const { dark_theme_variant, pomodoro_prefs, planner_prefs, notification_prefs, ...fields } =
      input;
    const given = { dark_theme_variant, pomodoro_prefs, planner_prefs, notification_prefs };
    requireFew(JSON.stringify(given).length, PREFERENCES);
    await db.run(sql`insert into profiles (user_id) values (${user.id}) on conflict do nothing`);
    const preferences = sql`preferences || ${json(given)} || ${mergedPlanner(planner_prefs)}`;
    const { letters } = await db.one<{ letters: number }>(sql`
      update profiles set ${assignments({ ...fields, preferences })} where user_id = ${user.id}
      returning length(preferences::text) as letters`);
    requireFew(letters, PREFERENCES);
    return profileOf(db, user.id);
  },
});

/** Before it is written, too: what the database takes back goes on taking up its room for a while. */
function requireFew(letters: number, most: number): void {
  if (letters > most) refuse(413, 'Son demasiadas preferencias.');
}

/** The energy profile and the week planner each save their own part of one object. */
function mergedPlanner(changed: Record<string, unknown> | null | undefined) {
  if (!changed) return json({});
  return sql`jsonb_build_object('planner_prefs',
    coalesce(nullif(preferences->'planner_prefs', 'null'), '{}') || ${json(changed)})`;
}

export const getWorkspacePrefs = serverFunction({
  name: 'get-workspace-prefs',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: async ({ db, user, workspaceId }) => ({
    prefs:
      (
        await db.maybe<{ prefs: Record<string, unknown> }>(sql`
          select prefs from workspace_preferences
          where workspace_id = ${workspaceId} and user_id = ${user.id}`)
      )?.prefs ?? {},
  }),
});

export const setWorkspacePrefs = serverFunction({
  name: 'set-workspace-prefs',
  input: inWorkspace.extend({ prefs: z.record(z.string(), z.unknown()) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input }) {
    requireFew(JSON.stringify(input.prefs).length, WORKSPACE_PREFERENCES);
    const { prefs, letters } = await db.one<{
      prefs: Record<string, unknown>;
      letters: number;
    }>(sql`
      insert into workspace_preferences (workspace_id, user_id, prefs)
      values (${workspaceId}, ${user.id}, ${json(input.prefs)})
      on conflict (workspace_id, user_id)
        do update set prefs = workspace_preferences.prefs || excluded.prefs
      returning prefs, length(prefs::text) as letters`);
    requireFew(letters, WORKSPACE_PREFERENCES);
    return { prefs };
  },
});

async function profileOf(db: Database, userId: string): Promise<UserProfile | null> {
  const row = await db.maybe<{ preferences: UserProfile | null } & UserProfile>(sql`
    select first_name, last_name, full_name, description, avatar_url, language, preferences,
      created_at
    from users left join profiles on user_id = id where id = ${userId}`);
  if (!row) return {};
  const { preferences: kept, ...fields } = row;
  return { ...fields, ...kept };
}

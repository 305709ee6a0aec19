import { type SqlText, sql } from '../database/sql';

export type ColumnType = 'id' | 'day' | 'moment' | 'number' | 'text' | 'json';

/** A column that the application may select and filter by; `value` where it isn't read as it stands. */
type Column = ColumnType | { type: ColumnType; value: SqlText };

export type Table = ReadonlyMap<string, Column>;

/**
 * What the application reads without a named function. Each table has a `workspace_id`, and shows
 * the rows of the reader's own workspaces alone.
 */
const declared: Record<string, Record<string, Column>> = {
  daily_notes: {
    id: 'number',
    workspace_id: 'id',
    date: 'day',
    closed_at: 'moment',
    ignored_at: 'moment',
    content_hash: 'text',
    updated_at: 'moment',
    auto_close_attempted_at: 'moment',
    auto_close_attempts: 'number',
    intelligence_index: 'json',
    ocultos: 'json',
    // For how many members that day isn't over yet on any of their devices, as far as their time zones are known.
    // Each device tells its own once a day.
    members_in_day: {
      type: 'number',
      value: sql`(
        select count(*) from workspace_members member join profiles using (user_id)
        where member.workspace_id = daily_notes.workspace_id and (
          today_in(profiles.timezone) <= daily_notes.date or exists (
            select from sessions device
            where device.user_id = member.user_id and revoked_at is null
              and timezone_told_at > now() - interval '2 days'
              and today_in(device.timezone) <= daily_notes.date)))`,
    },
    // By the server's clock, since somebody last wrote in it.
    quiet_minutes: {
      type: 'number',
      value: sql`(extract(epoch from now() - daily_notes.updated_at) / 60)`,
    },
  },
  documents: { workspace_id: 'id', updated_at: 'moment', deleted_at: 'moment' },
  meetings: {
    workspace_id: 'id',
    // Asked for by days, of which the last one counts too.
    date: { type: 'day', value: sql`(date at time zone 'UTC')::date` },
    created_at: 'moment',
    deleted_at: 'moment',
  },
  tasks: { workspace_id: 'id', status: 'text', completed_at: 'moment', deleted_at: 'moment' },
};

export const tables: ReadonlyMap<string, Table> = new Map(
  Object.entries(declared).map(([name, columns]) => [name, new Map(Object.entries(columns))]),
);

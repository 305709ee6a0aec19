import { z } from 'zod';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { can } from '../rights';
import { findDays } from '../search/days';

export const searchDailyNotes = serverFunction({
  name: 'search-daily-notes',
  input: inWorkspace.extend({
    query: text.pipe(z.string().trim().min(1).max(200)),
    limit: z.int().min(1).max(50).default(20),
    exclude_dates: z.array(z.iso.date()).max(5_000).default([]),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input }) => findDays(db, workspaceId, input),
});

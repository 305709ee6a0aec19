import { z } from 'zod';
import { serverFunction } from '../frame';
import { flag, inWorkspace, text, upTo } from '../input';
import { can } from '../rights';
import { findDocuments } from '../search/documents';
import { namesOf } from '../search/names';
import { findInTexts } from '../search/texts';

const searched = text.pipe(z.string().trim().max(200));

/** Read once whenever the palette opens, which then finds names by itself at every key. */
export const paletteNames = serverFunction({
  name: 'palette-names',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, user, workspaceId }) => namesOf(db, workspaceId, user.id),
});

export const paletteSearch = serverFunction({
  name: 'palette-search',
  method: 'GET',
  input: inWorkspace.extend({
    q: searched,
    /** Also what the application finds by itself, by the names that it knows. */
    names: flag.default(false),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, user, workspaceId, input }) =>
    findInTexts(db, workspaceId, input.q, { ...input, userId: user.id }),
});

export const searchDocuments = serverFunction({
  name: 'search-documents',
  method: 'GET',
  input: inWorkspace.extend({ q: searched, limit: upTo(100).default(25) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, user, workspaceId, input: { q: query, limit } }) =>
    findDocuments(db, workspaceId, { userId: user.id, query, limit }),
});

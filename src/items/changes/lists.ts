import type { QueryClient } from '@tanstack/react-query';
import { getCanvases, getCanvasesByIds } from '../../backend/calls/canvases';
import { getMeetingEntities, getMeetings } from '../../backend/calls/recaps';
import { shareInFlight, type Token } from '../../backend/calls/request';
import { getSharedTreeItems } from '../../backend/calls/sharing';
import type { RowId } from '../../backend/events';
import {
  ARTIFACTS,
  CANVASES,
  CLIPS,
  DOCUMENTS,
  FILES,
  hasRow,
  type List,
  MEETINGS,
  rememberedRows,
} from '../../backend/lists';
import type { Canvas } from '../../records/canvas';
import type { WebClip } from '../../records/clip';
import type { Meeting, RecapEntity, RecapEntityLink } from '../../records/meeting';
import type { TipoDeItem } from '../folder';
import type { ItemRef } from './item';

/** Every recap of a workspace without its texts, with what it is about. */
export const RECAPS: List<Meeting> = {
  name: 'recaps',
  read: (workspaceId, token) => readRecaps(workspaceId, token),
  readSome: readRecaps,
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

async function readRecaps(workspaceId: string, token: Token, ids?: readonly RowId[]) {
  const [recaps, links] = await Promise.all([
    getMeetings(workspaceId, { light: true, ids }, token),
    getMeetingEntities(workspaceId, token, ids).catch(() => ({ items: [] })),
  ]);
  return withEntities(recaps, links.items);
}

function withEntities(recaps: Meeting[], links: readonly RecapEntityLink[]): Meeting[] {
  const byRecap = new Map<number, RecapEntity[]>();
  for (const { meeting_id, id, type, name } of links) {
    const entity = { id, type, name };
    const known = byRecap.get(meeting_id);
    if (known) known.push(entity);
    else byRecap.set(meeting_id, [entity]);
  }
  return recaps.map((recap) => ({ ...recap, entities: byRecap.get(recap.id) ?? [] }));
}

/** Read by some months, each a part such as "2027-02-01/2027-05-31". */
export const RECAPS_OF_MONTHS: List<Meeting> = {
  name: 'recaps of months',
  read(id, token, part = '') {
    const [date_from = '', date_to = ''] = part.split('/');
    return getMeetings(id, { date_from, date_to, limit: 500, light: true }, token);
  },
  readSome(id, token, ids, part = '') {
    const [date_from = '', date_to = ''] = part.split('/');
    return getMeetings(id, { date_from, date_to, ids, light: true }, token);
  },
  event: 'workspace:meetings:changed',
  kind: 'meeting',
  memory: rememberedRows((id) => `qv_cal_recaps_${id}`),
};

// What lies in the documents of a workspace, also in those that others shared with the person

export const DOC_MEETINGS: List<Meeting> = {
  name: 'recaps in documents',
  async read(workspaceId, token) {
    const [own, shared] = await Promise.all([
      getMeetings(workspaceId, { light: true, filed: true }, token),
      sharedItems(workspaceId, token),
    ]);
    return united(own, shared.meetings);
  },
  // What others share isn't told here.
  readSome: (id, token, ids) => getMeetings(id, { light: true, filed: true, ids }, token),
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

const isFiled = ({ parent_document_id }: Canvas) => parent_document_id !== null;

export const DOC_CANVASES: List<Canvas> = {
  name: 'canvases in documents',
  async read(workspaceId, token) {
    const [own, shared] = await Promise.all([
      getCanvases(workspaceId, token),
      sharedItems(workspaceId, token),
    ]);
    return united(own.filter(isFiled), shared.canvases);
  },
  readSome: async (id, token, ids) => (await getCanvasesByIds(id, ids, token)).filter(isFiled),
  event: 'workspace:canvases:changed',
  kind: 'canvas',
};

/** Those of the workspace itself are in `CLIPS`. */
export const SHARED_CLIPS: List<WebClip> = {
  name: 'clips in shared documents',
  read: async (workspaceId, token) => (await sharedItems(workspaceId, token)).clips,
  kind: 'clip',
};

const NOTHING = { meetings: [], canvases: [], clips: [] };

/** The own items show also where those of others can't be read. */
const sharedItems = (workspaceId: string, token: Token) =>
  shareInFlight(`shared tree items ${workspaceId}`, () =>
    getSharedTreeItems(workspaceId, token).catch((error) => {
      console.warn('[docs] shared items:', error);
      return NOTHING;
    }),
  );

function united<Row extends { id: number }>(own: Row[], shared: Row[]): Row[] {
  const ids = new Set(own.map(({ id }) => id));
  return [...own, ...shared.filter(({ id }) => !ids.has(id))];
}

/** Wherever the items of each kind stand. A file stands in its document besides. */
export const LISTS = {
  document: [DOCUMENTS],
  recap: [MEETINGS, RECAPS, DOC_MEETINGS, RECAPS_OF_MONTHS],
  canvas: [CANVASES, DOC_CANVASES],
  clip: [CLIPS, SHARED_CLIPS],
  file: [FILES],
  artifact: [ARTIFACTS],
} satisfies Record<TipoDeItem, unknown> as unknown as Record<
  TipoDeItem,
  readonly List<{ id: RowId }>[]
>;

/** Whether a workspace shows an item in any list that has been read. */
export const isListed = (client: QueryClient, workspaceId: string, { type, id }: ItemRef) =>
  LISTS[type].some((list) => hasRow(client, list, workspaceId, id));

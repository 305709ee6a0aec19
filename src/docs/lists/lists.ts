import { getCanvases } from '../../backend/calls/canvases';
import { getMeetings } from '../../backend/calls/recaps';
import { shareInFlight, type Token } from '../../backend/calls/request';
import { getSharedTreeItems } from '../../backend/calls/sharing';
import type { List } from '../../backend/lists';
import type { Canvas } from '../../records/canvas';
import type { WebClip } from '../../records/clip';
import type { Meeting } from '../../records/meeting';

/** What lies in the documents of a workspace, also in those that others shared with the person. */

export const DOC_MEETINGS: List<Meeting> = {
  name: 'recaps in documents',
  async read(workspaceId, token) {
    const [own, shared] = await Promise.all([
      getMeetings(workspaceId, { light: true, filed: true }, token),
      sharedItems(workspaceId, token),
    ]);
    return united(own, shared.meetings);
  },
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

export const DOC_CANVASES: List<Canvas> = {
  name: 'canvases in documents',
  async read(workspaceId, token) {
    const [own, shared] = await Promise.all([
      getCanvases(workspaceId, token),
      sharedItems(workspaceId, token),
    ]);
    return united(
      own.filter((canvas) => canvas.parent_document_id !== null),
      shared.canvases,
    );
  },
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

import { getMeetings } from '../../backend/calls/recaps';
import type { RowId } from '../../backend/events';
import {
  ARTIFACTS,
  CANVASES,
  CLIPS,
  DOCUMENTS,
  FILES,
  type List,
  MEETINGS,
} from '../../backend/lists';
import type { TipoDeItem } from '../../items/folder';
import type { Meeting } from '../../records/meeting';

/** All of them: the list that other sections have ends with the newest. */
export const RECAPS: List<Meeting> = {
  name: 'recaps in files',
  read: (workspaceId, token) => getMeetings(workspaceId, { light: true }, token),
  ...(MEETINGS.readSome && { readSome: MEETINGS.readSome }),
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

type AnyList = List<{ id: RowId }>;

/** Where the items of each kind stand. What changes them knows their fields by the kind. */
export const LISTS = {
  document: DOCUMENTS,
  recap: RECAPS,
  canvas: CANVASES,
  clip: CLIPS,
  file: FILES,
  artifact: ARTIFACTS,
} as unknown as Record<TipoDeItem, AnyList>;

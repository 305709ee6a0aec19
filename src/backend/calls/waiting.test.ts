// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import type { Tablero } from '../../records/board';
import { tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { manageEntityRelation, mergeKnowledgeEntities } from './atlas';
import { asociarConceptoAEntidad, associateDocumentEntity } from './atlasEntity';
import { guardarDefinicionDeTablero } from './boards';
import { moveWebClipToWorkspace, saveWebClip } from './clips';
import { moveDocumentToWorkspace } from './documents';
import { linkEntityUserUnlink } from './entityLinks';
import { manageFileCropSet } from './files';
import { cambiarLugar } from './outsideTools';
import { moveMeetingToWorkspace, updateMeetingOrder } from './recaps';
import { manageVoiceprintsDelete } from './speakers';
import { deleteWorkspace, revokeApiToken } from './workspaces';

beforeEach(() => {
  storeTokens(tokenFor(3600));
  vi.spyOn(console, 'error').mockReturnValue();
});

const recap = { tipo: 'recap', id: 1, workspace_id: 'w' };

test.each<[string, () => Promise<unknown>]>([
  ['a document that moves', () => moveDocumentToWorkspace(1, 'w')],
  ['a recap that moves', () => moveMeetingToWorkspace(1, 'w')],
  ['a clip that moves', () => moveWebClipToWorkspace(1, 'w')],
  ['a new clip', () => saveWebClip('w', { url: 'https://example.com' })],
  ['the order of recaps', () => updateMeetingOrder(1, 2)],
  ['an entity of a document', () => associateDocumentEntity('w', 1, 2)],
  ['what guests of a board see', () => guardarDefinicionDeTablero('b', {} as Tablero)],
  ['a list of an outside tool', () => cambiarLugar(1, { sync_enabled: true })],
  [
    'filing under an entity',
    () => asociarConceptoAEntidad({ concepto: recap, entidad: { id: 1 } }),
  ],
  [
    'two entities that become one',
    () =>
      mergeKnowledgeEntities('w', { id: 1, canonical_name: 'A' }, { id: 2, canonical_name: 'B' }),
  ],
  ['a relation', () => manageEntityRelation('w', 1, 2, 'add')],
  ['a relation that goes', () => manageEntityRelation('w', 1, 2, 'remove')],
  ['the end of a link to an account', () => linkEntityUserUnlink('w', 1)],
  ['the part of a picture that is shown', () => manageFileCropSet(1, 'w', null)],
  ['a voice that is forgotten', () => manageVoiceprintsDelete(1)],
  ['the end of a token', () => revokeApiToken('t')],
  ['the end of a workspace', () => deleteWorkspace('w')],
])('%s waits while the server restarts, and is done once', async (_, change) => {
  const requests: unknown[] = [];
  vi.stubGlobal('fetch', async (_address: string, { body }: RequestInit) => {
    requests.push(JSON.parse(String(body)).request_id);
    if (requests.length === 1) throw new TypeError('Failed to fetch');
    return Response.json({ success: true });
  });
  await change();
  expect(requests).toEqual([expect.any(String), requests[0]]);
});

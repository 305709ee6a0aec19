/*
 * Follows artifacts from arrival through versions, publishing and following to deletion. Artifacts
 * are stored by calling storeArtifact directly, managed as ana through server calls and read back
 * as vera. A small local web site plays the outside page: it serves whatever `shown` holds at that
 * moment, so a test changes the page by assigning to it.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { ArtifactDetail } from '../../src/records/artifact';
import { followArtifact } from '../artifacts/follow';
import { storeArtifact } from '../artifacts/store';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { signedFor } from '../testing/uploads';

let server: TestServer;
let team: Team;
let shown = '';
const site = createServer((_, response) =>
  response.writeHead(200, { 'content-type': 'text/html' }).end(shown),
);

beforeAll(async () => {
  // Port 0 lets the system pick a free one; the test that follows the site reads it from
  // site.address(). The site listens before anything can ask for it.
  await new Promise<void>((ready) => site.listen(0, '127.0.0.1', ready));
  server = await startTestServer({ clipsFromOwnNetwork: true });
  team = await makeTeam(server);
});
afterAll(async () => {
  await server.stop();
  site.close();
});

/**
 * A function rather than a constant, because team is only filled in by beforeAll.
 */
const arrived = () => ({
  workspace_id: team.workspaceId,
  name: 'Tablero',
  tipo: 'html',
  origen: 'claude',
});
/**
 * The given fields come last and override the defaults; an artifact_id among them adds a version
 * to an existing artifact.
 */
const store = (fields: object) =>
  storeArtifact(server.services, team.ana, { ...arrived(), ...fields });
const detail = async (id: number) =>
  (await team.vera.call('get-artifact', { artifact_id: id })).body.data as ArtifactDetail;
/** As `signedFor`, for a file that the server named by the address that people would reach it at. */
const read = async (url = '') => {
  const { publicUrl } = server.services.settings;
  const signed = await signedFor(team.ana, team.workspaceId, url.replace(publicUrl, server.url));
  return fetch(signed ?? '');
};
const manage = (artifact_id: number, action: string, fields: object = {}) =>
  team.ana.call('manage-artifact', { artifact_id, action, ...fields });

test('a version that comes after a restore takes a number that was never used', async () => {
  const { id } = await store({ content: '<p>Uno</p>' });
  // The empty name does not overwrite the old one: the artifact is still called 'Tablero' below.
  await store({ artifact_id: id, name: '', content: '<p>Dos</p>', nota: 'Con color' });
  // Restoring makes version 1 current without removing version 2. The next one to arrive must be
  // 3; counting on from the current version would give 2 again and clash with the one that exists.
  await manage(id, 'restore', { version: 1 });
  await store({ artifact_id: id, content: '<p>Tres</p>' });
  const { artifact, versiones } = await detail(id);
  expect(artifact).toMatchObject({ name: 'Tablero', version_actual: 3 });
  expect(versiones.map(({ n, nota }) => [n, nota])).toEqual([
    [3, ''],
    [2, 'Con color'],
    [1, ''],
  ]);
  expect((await manage(id, 'restore', { version: 9 })).status).toBe(404);
  // The list is newest first, so index 1 is version 2, whose contents are still readable after the
  // restore passed over it.
  expect(await (await read(versiones[1]?.url)).text()).toBe('<p>Dos</p>');
});

test('a published artifact shows its current version by its own link until it is taken back', async () => {
  const { id } = await store({ content: '<p>Uno</p>' });
  const { slug } = (await manage(id, 'publish')).body.data;
  const open = (kind: string) => server.call('get-shared-document', { slug, kind }, 'GET');
  const { body } = await open('artifact');
  expect(body).toMatchObject({ kind: 'artifact', name: 'Tablero', tipo: 'html' });
  // Compares the full set of keys, so a field added to this public answer, such as an internal id,
  // fails the test until it is allowed here.
  expect(Object.keys(body).sort()).toEqual([
    'kind',
    'name',
    'src',
    'success',
    'tipo',
    'updated_at',
  ]);
  // Turns the signed address into that of the page and points it at the test server. The pattern
  // is tied to the end only, so other markup may precede the stored content.
  const page = new URL(body.src.replace('/sign/', '/page/'));
  page.host = new URL(server.url).host;
  expect(await (await fetch(page)).text()).toMatch(/<p>Uno<\/p>$/);
  // The slug opens only the kind of thing it was made for.
  expect((await open('document')).status).toBe(404);
  await manage(id, 'unpublish');
  expect((await open('artifact')).status).toBe(404);
});

test('what is followed gets a new version only when something new stands there', async () => {
  const externo_url = `http://127.0.0.1:${(site.address() as AddressInfo).port}/`;
  shown = '<meta charset="latin1"><p nonce="a1b2c3d4e5f6">Uno</p>';
  const { id } = await store({ externo_url });
  const numbers = async () => (await detail(id)).versiones.map(({ n }) => n);
  // Looks at the page at once instead of waiting for a schedule. The signal is never aborted.
  const look = () => followArtifact(server.services, id, new AbortController().signal);
  // Only the nonce changes between storing and looking. Pages often make a new one for each
  // response, so a difference there must not count as a new version.
  shown = shown.replace('a1b2c3d4e5f6', 'f6e5d4c3b2a1');
  await manage(id, 'seguir', { seguir: true });
  await look();
  expect(await numbers()).toEqual([1]);
  // Now the visible text differs, and exactly one version is added.
  shown = shown.replace('Uno', 'Dos ñandúes');
  await look();
  expect(await numbers()).toEqual([2, 1]);
  // With following switched off and the page empty, a further look leaves the versions as they
  // were.
  await manage(id, 'seguir', { seguir: false });
  shown = '';
  await look();
  expect(await numbers()).toEqual([2, 1]);
});

test('deleting an artifact takes its files along, and nothing else of its number', async () => {
  const { db } = server.services;
  await team.ana.call('create-document', { workspace_id: team.workspaceId, name: 'Uno' });
  const { id } = await store({ content: 'x' });
  // Ties the artifact to document 1, which has to outlive it.
  await db.run(sql`update artifacts set document_id = 1 where id = ${id}`);
  // The address of the file is taken now, because the artifact can no longer be asked for it after
  // the deletion.
  const [version] = (await detail(id)).versiones;
  await manage(id, 'delete');
  // The file may disappear a little after the reply, so the check is repeated until it answers
  // 404.
  await vi.waitFor(async () => expect((await read(version?.url)).status).toBe(404));
  expect(await db.ids(sql`select id from documents where deleted_at is null`)).toContain(1);
  expect((await manage(id, 'delete')).status).toBe(404);
});

import { extname } from 'node:path';
import { Hono } from 'hono';
import { bearerOf, identify } from '../auth/identify';
import { letPass } from '../bodies';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { can } from '../rights';
import type { Services } from '../services';
import { canStoreIn } from '../sharing/rights';
import { removeDiscarded } from './cleaning';
import { removeFiles } from './moved';
import { folderOf, SHARED } from './names';
import { type Bucket, fileOf, findObject, removeObjects, storeObject } from './objects';
import { sendFile, sendPage } from './serving';
import { isSigned } from './signing';

const ONE_YEAR = 'public, max-age=31536000, immutable';
const releaseName = /^([A-Za-z0-9][\w.-]*\/){0,2}[A-Za-z0-9][\w.-]*$/;

/** Uploads, and what they are shown by. Bodies stream to the disk, so no limit on a request's size applies. */
export function storageRoutes(services: Services): Hono {
  const routes = new Hono();

  routes.post('/object/editor-assets/:folder/:name', async ({ req }) => {
    try {
      await upload(req.raw, req.param());
    } catch (error) {
      await letPass(req.raw);
      throw error;
    }
    return Response.json({ success: true });
  });

  routes.delete('/object/editor-assets/:folder/:name', async ({ req }) => {
    const { folder, path } = assetOf(req.param());
    const user = await identify(services, bearerOf(req.raw));
    const object = await findObject(services.db, 'editor-assets', path);
    const workspace = object?.workspace_id ?? folder;
    if (folder !== SHARED) await can('write', workspace)({ db: services.db, userId: user.id });
    if (!object) refuse(404, 'Ese archivo no existe.');
    if (folder === SHARED && object.owner !== user.id)
      refuse(403, 'Ese archivo es de otra persona.');
    if (object.workspace_id) await removeFiles(services.db, object.workspace_id, [path]);
    else await removeObjects(services.db, 'editor-assets', [path]);
    await removeDiscarded(services);
    return Response.json({ success: true });
  });

  // "page" shows a stored HTML file as a page; the signature is the same.
  routes.get('/object/:as{sign|page}/editor-assets/:folder/:name', async ({ req }) => {
    const { path } = assetOf(req.param());
    const signed = isSigned(services.secrets, path, req.query('token') ?? '');
    if (!signed) refuse(403, 'La dirección de ese archivo venció.');
    const send = req.param('as') === 'page' ? sendPage : sendFile;
    return sendObject(req.raw, 'editor-assets', path, 'private, max-age=3600, immutable', send);
  });

  routes.get('/object/public/editor-assets/*', () =>
    refuse(403, 'Ese archivo es privado: se abre con una dirección firmada.'),
  );

  routes.get('/object/public/avatars/:folder/:name', ({ req }) =>
    sendObject(req.raw, 'avatars', assetOf(req.param()).path, ONE_YEAR),
  );

  routes.get('/object/public/releases/:name{.+}', ({ req }) => {
    const name = req.param('name');
    if (!releaseName.test(name)) refuse(404, 'Ese archivo no existe.');
    const isManifest = extname(name) === '.json';
    return sendFile(
      req.raw,
      fileOf(services, 'releases', name),
      isManifest ? 'application/json' : 'application/octet-stream',
      isManifest ? 'no-cache' : 'public, max-age=86400',
    );
  });

  async function upload(request: Request, place: { folder: string; name: string }) {
    const { folder, path } = assetOf(place);
    const user = await identify(services, bearerOf(request));
    const workspaceId = folder === SHARED ? null : folder;
    if (workspaceId) await canStoreIn(workspaceId)({ db: services.db, userId: user.id });
    await storeObject(services, {
      bucket: 'editor-assets',
      path,
      workspaceId,
      owner: user.id,
      mimeType: request.headers.get('content-type') || 'application/octet-stream',
      announcedSize: Number(request.headers.get('content-length')) || 0,
      body: request.body,
    });
  }

  async function sendObject(
    request: Request,
    bucket: Bucket,
    path: string,
    cacheControl: string,
    send = sendFile,
  ) {
    const object = await findObject(services.db, bucket, path);
    if (!object) return refuse(404, 'Ese archivo no existe.');
    const nameOf = () => fileNameOf(services.db, object.workspace_id, path);
    return send(request, fileOf(services, bucket, path), object.mime_type, cacheControl, nameOf);
  }

  return routes;
}

/** What people call a stored file, whose address says nothing of it. */
async function fileNameOf(db: Database, workspaceId: string | null, path: string) {
  const file = await db.maybe<{ file_name: string }>(sql`
    select file_name from document_files
    where workspace_id = ${workspaceId} and file_path = ${path} and file_name <> '' limit 1`);
  return file && (extname(file.file_name) ? file.file_name : file.file_name + extname(path));
}

function assetOf({ folder, name }: { folder: string; name: string }) {
  const path = `${folder}/${name}`;
  if (!folderOf(path)) refuse(400, 'Ese nombre de archivo no vale.');
  return { folder, path };
}

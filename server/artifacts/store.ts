import { randomUUID } from 'node:crypto';
import type { Artifact } from '../../src/records/artifact';
import { fetchPage } from '../clips/fetchPage';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { publicAddress } from '../storage/names';
import { removeObjects, storeObject } from '../storage/objects';

interface Arrived {
  workspace_id: string;
  /** Whose next version this is; without one it is a new artifact. */
  artifact_id?: number | null;
  name: string;
  tipo: string;
  /** The assistant that it comes from. */
  origen: string;
  /** Without it, what stands at `externo_url` now. */
  content?: string | null;
  externo_url?: string | null;
  nota?: string;
}

/** Keeps what came out of a chat: as a new artifact, or as the next version of one. It is shown from then on. */
export async function storeArtifact(
  services: Services,
  person: { id: string },
  arrived: Arrived,
): Promise<Artifact> {
  const { workspace_id: workspaceId, artifact_id: id, externo_url: url = null } = arrived;
  const content = arrived.content ?? (url && (await contentAt(services, url)));
  if (!content) return refuse(400, 'No hay nada que guardar: falta el contenido.');
  const file = await storeFile(services, { workspaceId, owner: person.id }, arrived.tipo, content);
  try {
    const artifact = await services.db.transaction(async (db) => {
      const kept = id
        ? await renewed(db, { ...arrived, artifact_id: id })
        : await db.one<{ id: number }>(sql`
            insert into artifacts (workspace_id, name, tipo, origen, externo_url, created_by)
            values (${workspaceId}, ${arrived.name}, ${arrived.tipo}, ${arrived.origen}, ${url},
              ${person.id})
            returning id`);
      await addVersion(db, kept.id, file, arrived.nota);
      return db.one<Artifact>(
        sql`select ${fields} from ${artifacts} where artifact.id = ${kept.id}`,
      );
    });
    announceChange(services, workspaceId, 'artifacts', id ? 'UPDATE' : 'INSERT', [artifact.id]);
    return artifact;
  } catch (error) {
    await removeObjects(services.db, 'editor-assets', [file.path]);
    throw error;
  }
}

/** One whose document is in the trash lies in none until that is back. */
export const artifacts = sql`
  artifacts artifact
  left join documents folder on folder.id = artifact.document_id and folder.deleted_at is null`;

export const fields = sql`
  artifact.id, artifact.workspace_id, artifact.name, tipo, origen, version_actual,
  folder.id as document_id, externo_url, externo_seguir, artifact.created_at, artifact.updated_at`;

interface StoredFile {
  path: string;
  size: number;
}

/** The next number is never one that was there: after a restore, an earlier version is the current one. */
export async function addVersion(
  db: Database,
  id: number,
  { path, size }: StoredFile,
  note = '',
): Promise<void> {
  await db.run(sql`select from artifacts where id = ${id} for update`);
  const { n } = await db.one<{ n: number }>(sql`
    insert into artifact_versions (artifact_id, n, path, file_size, nota)
    select ${id}, coalesce(max(n), 0) + 1, ${path}, ${size}, ${note}
    from artifact_versions where artifact_id = ${id}
    returning n`);
  await db.run(
    sql`update artifacts set version_actual = ${n}, updated_at = now() where id = ${id}`,
  );
}

async function renewed(
  db: Database,
  { artifact_id: id, workspace_id, name, tipo, externo_url }: Arrived,
): Promise<{ id: number }> {
  const artifact = await db.maybe<{ id: number }>(sql`
    update artifacts set name = coalesce(nullif(${name}, ''), name), tipo = ${tipo},
      externo_url = coalesce(${externo_url ?? null}, externo_url)
    where id = ${id} and workspace_id = ${workspace_id} returning id`);
  return artifact ?? refuse(404, 'Ese artefacto no existe o ya no está.');
}

/** What is shown as a page, and what as text. */
const FILES: Record<string, [extension: string, mimeType: string]> = {
  html: ['html', 'text/html'],
  // A drawing may hold scripts: it is shown as the page that it also is.
  svg: ['html', 'text/html'],
  markdown: ['md', 'text/markdown'],
};

export async function storeFile(
  services: Services,
  { workspaceId, owner }: { workspaceId: string; owner: string },
  type: string,
  content: string,
): Promise<StoredFile> {
  const [extension, mimeType] = FILES[type] ?? ['txt', 'text/plain'];
  const body = new Blob([extension === 'html' ? inUtf8(content) : content]);
  const path = `${workspaceId}/${randomUUID()}.${extension}`;
  await storeObject(services, {
    bucket: 'editor-assets',
    path,
    workspaceId,
    owner,
    mimeType,
    announcedSize: body.size,
    body: body.stream(),
  });
  return { path, size: body.size };
}

/** The text is written anew, so that a page must not name the alphabet that it once came in. */
const inUtf8 = (page: string) => page.replace(/(<meta[^<>]+charset=["']?)[\w-]+/i, '$1utf-8');

export const addressOf = ({ settings }: Services, path: string) =>
  publicAddress(settings.publicUrl, 'editor-assets', path);

const PATIENCE = 20_000;

/** What stands at an address outside, whole; null where nothing can be read there. */
export async function contentAt(
  { settings }: Pick<Services, 'settings'>,
  url: string,
  stopping?: AbortSignal,
): Promise<string | null> {
  const patience = AbortSignal.timeout(PATIENCE);
  const page = await fetchPage(url, {
    allowsPrivate: settings.clipsFromOwnNetwork,
    signal: stopping ? AbortSignal.any([stopping, patience]) : patience,
  }).catch((error) => {
    console.error('[artifacts]', URL.parse(url)?.host, error);
    return null;
  });
  return page && !page.isCut ? page.html : null;
}

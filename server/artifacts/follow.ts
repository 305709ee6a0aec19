import { readFile } from 'node:fs/promises';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import type { Services } from '../services';
import { fileOf } from '../storage/objects';
import { addVersion, contentAt, storeFile } from './store';

interface Followed {
  id: number;
  workspace_id: string;
  tipo: string;
  externo_url: string;
  owner: string;
  /** Of the newest version, which needn't be the one that is shown. */
  path: string;
}

/** Takes a new version from where an artifact came from, if something new stands there. */
export async function followArtifact(
  services: Services,
  id: number,
  stopping: AbortSignal,
): Promise<void> {
  const { db } = services;
  const artifact = await db.maybe<Followed>(sql`
    select id, workspace_id, tipo, externo_url, path, coalesce(created_by, (
        select user_id from workspace_members member
        where member.workspace_id = artifacts.workspace_id and role = 'owner' limit 1)) as owner
    from artifacts join artifact_versions on artifact_id = id
    where id = ${id} and externo_seguir and externo_url is not null
    order by n desc limit 1`);
  if (!artifact) return;
  const { workspace_id: workspaceId, owner, path } = artifact;
  const content = await contentAt(services, artifact.externo_url, stopping);
  if (!content) return;
  const newest = await readFile(fileOf(services, 'editor-assets', path), 'utf8');
  if (lasting(content) === lasting(newest)) return;
  const file = await storeFile(services, { workspaceId, owner }, artifact.tipo, content);
  await db.transaction((inside) => addVersion(inside, id, file));
  announceChange(services, workspaceId, 'artifacts', 'UPDATE', [id]);
}

/** Many servers write another secret or hour into the same page each time. */
const lasting = (page: string) =>
  page
    .replace(/charset=["']?[\w-]+/gi, '')
    .replace(/[\w-]{10,}={0,2}/g, (word) => (/\d/.test(word) ? '' : word))
    .replace(/\s+/g, ' ');

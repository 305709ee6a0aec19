/*
 * Lists, saves, opens and manages the artifacts of a workspace. Saving is handed whole to
 * storeArtifact, reads query the database directly, and the other changes go through one function
 * that branches on an action field. Listing and saving are judged by the workspace, while opening
 * and managing are judged by the artifact's own id. Changes made there are announced, except for
 * publishing and unpublishing, and background work is held back until the transaction commits.
 */
import { z } from 'zod';
import {
  ARTIFACT_ORIGINS,
  ARTIFACT_TYPES,
  type Artifact,
  type ArtifactDetail,
  type ArtifactVersion,
} from '../../src/records/artifact';
import { followArtifact } from '../artifacts/follow';
import { addressOf, artifacts, fields, storeArtifact } from '../artifacts/store';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { requireFolder } from '../documents/tree';
import { serverFunction } from '../frame';
import { documentText, folderId, inWorkspace, itemId, itemIds, itemName, whole } from '../input';
import { requireStaying } from '../moving/staying';
import { refuse } from '../refusal';
import { can, canWith } from '../rights';
import { publicationOf, publish, unpublish } from '../sharing/publishing';
import { removeDiscarded } from '../storage/cleaning';
import { removeFiles } from '../storage/moved';
import { forgetItems } from '../trash/kind';

export const getArtifacts = serverFunction({
  name: 'get-artifacts',
  input: inWorkspace.extend({ ids: itemIds.optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  // The workspace condition holds with or without ids, so ids from elsewhere match nothing.
  // Without ids the whole workspace is listed. The id breaks ties between equal updated_at values
  // and keeps the order stable.
  run: ({ db, workspaceId, input: { ids } }) =>
    db.many<Artifact>(sql`
      select ${fields} from ${artifacts} where artifact.workspace_id = ${workspaceId}
        ${ids ? sql`and artifact.id = any(${ids})` : sql``}
      order by artifact.updated_at desc, artifact.id desc`),
});

/** Keeps what somebody made in a chat outside, as a new artifact or as the next version of one. */
export const saveArtifact = serverFunction({
  name: 'save-artifact',
  input: inWorkspace.extend({
    artifact_id: itemId.nullish(),
    name: itemName.pipe(z.string().trim().min(1)),
    tipo: z.enum(ARTIFACT_TYPES),
    origen: z.enum(ARTIFACT_ORIGINS).default('desconocido'),
    content: documentText.pipe(z.string().min(1)),
    externo_url: z
      .url({ protocol: /^https?$/ })
      .max(4000)
      .nullish(),
    nota: itemName.default(''),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  // The name is trimmed before its length is checked, so one made of spaces only is refused before
  // this runs.
  run: ({ services, user, input }) => storeArtifact(services, user, input),
});

const oneArtifact = z.object({ artifact_id: itemId });

export const getArtifact = serverFunction({
  name: 'get-artifact',
  input: oneArtifact,
  right: ({ artifact_id }) => canWith('read', 'artifacts', artifact_id),
  transaction: false,
  async run({ db, services, input: { artifact_id: id } }): Promise<ArtifactDetail> {
    // The path is read only to derive the url and is taken out of each version before it is
    // returned. Newest versions come first.
    const versions = await db.many<Omit<ArtifactVersion, 'url'> & { path: string }>(sql`
      select n, path, created_at, file_size, nota from artifact_versions
      where artifact_id = ${id} order by n desc`);
    const { slug, is_public, include_tree } = await publicationOf(db, { kind: 'artifact', id });
    return {
      artifact: await db.one<Artifact>(
        sql`select ${fields} from ${artifacts} where artifact.id = ${id}`,
      ),
      versiones: versions.map(({ path, ...version }) => ({
        ...version,
        url: addressOf(services, path),
      })),
      share: { slug, is_public, include_tree },
    };
  },
});

/**
 * Each action carries its own fields, so a move without document_id or a restore without version
 * is refused before run, and the switch below can rely on them.
 */
export const manageArtifact = serverFunction({
  name: 'manage-artifact',
  input: z.discriminatedUnion('action', [
    oneArtifact.extend({ action: z.enum(['delete', 'publish', 'unpublish']) }),
    oneArtifact.extend({ action: z.literal('move'), document_id: folderId }),
    oneArtifact.extend({
      action: z.literal('rename'),
      name: itemName.pipe(z.string().trim().min(1)),
    }),
    oneArtifact.extend({ action: z.literal('restore'), version: whole }),
    oneArtifact.extend({ action: z.literal('seguir'), seguir: z.boolean() }),
  ]),
  right: ({ artifact_id }) => canWith('write', 'artifacts', artifact_id),
  async run({ db, services, workspaceId, input, announce, afterCommit }) {
    const { artifact_id: id } = input;
    const item = { kind: 'artifact', id } as const;
    // Publish, unpublish and delete return from inside the switch. The other actions break out of
    // it and share the UPDATE announcement at the end.
    switch (input.action) {
      case 'publish':
        await publish(db, workspaceId, item);
        return publicationOf(db, item);
      case 'unpublish':
        await unpublish(db, item);
        return publicationOf(db, item);
      case 'delete':
        await remove(db, workspaceId, id);
        // Waits for the commit, so a deletion that is rolled back starts no cleaning.
        afterCommit(() => services.background.run('storage', () => removeDiscarded(services)));
        announce('artifacts', 'DELETE', [id]);
        return;
      case 'move':
        // Neither result is used, so a check can stop the move only by throwing, and both must
        // come before the update. Unlike rename and restore, the statement leaves updated_at
        // alone.
        await requireFolder(db, workspaceId, input.document_id);
        await requireStaying(db, 'artifacts', id, workspaceId);
        await db.run(sql`update artifacts set document_id = ${input.document_id} where id = ${id}`);
        break;
      case 'rename':
        await db.run(
          sql`update artifacts set name = ${input.name}, updated_at = now() where id = ${id}`,
        );
        break;
      case 'restore':
        await restore(db, id, input.version);
        break;
      case 'seguir':
        await db.run(sql`update artifacts set externo_seguir = ${input.seguir} where id = ${id}`);
        // Started for true and false alike, and only after the commit, when the new externo_seguir
        // can be read from outside this transaction.
        afterCommit(() =>
          services.background.run('artifacts', (stopping) =>
            followArtifact(services, id, stopping),
          ),
        );
    }
    announce('artifacts', 'UPDATE', [id]);
  },
});

async function restore(db: Database, id: number, version: number): Promise<void> {
  // Copies no content: with versions 1 to 3, restoring 1 only sets version_actual to 1 and keeps 2
  // and 3. A version that this artifact lacks matches no row, which leads to the 404. The bare id
  // and n would become ambiguous if both tables had such a column.
  const isRestored = await db.run(sql`
    update artifacts set version_actual = n, updated_at = now() from artifact_versions
    where id = ${id} and artifact_id = id and n = ${version}`);
  if (!isRestored) refuse(404, 'Esa versión no existe.');
}

/** For good, with its files. */
async function remove(db: Database, workspaceId: string, id: number): Promise<void> {
  // The paths are known only from these rows, so returning collects them for removeFiles while the
  // rows go.
  const versions = await db.many<{ path: string }>(
    sql`delete from artifact_versions where artifact_id = ${id} returning path`,
  );
  await db.run(sql`delete from artifacts where id = ${id}`);
  await forgetItems(db, 'artifacts', [id]);
  await removeFiles(
    db,
    workspaceId,
    versions.map(({ path }) => path),
  );
}

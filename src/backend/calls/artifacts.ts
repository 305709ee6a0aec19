import type { Artifact } from '../../records/artifact';
import type { Fields } from '../contract';
import { notifyDataChanged } from '../dataChanged';
import type { RowId } from '../events';
import { sendWindowEvent } from '../windowEvents';
import { callForData, changeForData, type Token } from './request';

type Id = number | string;

/** All, or some. */
export const listArtifacts = async (
  workspaceId: string,
  token?: Token,
  ids?: readonly RowId[],
): Promise<Artifact[]> =>
  (await callForData('get-artifacts', { workspace_id: workspaceId, ids }, token)) ?? [];

export const getArtifact = (workspaceId: string, artifactId: Id, token?: Token) =>
  callForData('get-artifact', { workspace_id: workspaceId, artifact_id: artifactId }, token);

/** What can be done to an artifact, each with what it takes. */
type ArtifactActions = {
  /** For good. */
  delete: object;
  /** Null puts it in no document. */
  move: { document_id: number | null };
  rename: { name: string };
  /** Shows an earlier version. */
  restore: { version: number };
  /** Whether new versions are taken from the conversation outside. */
  seguir: { seguir: boolean };
  publish: object;
  unpublish: object;
};

export async function manageArtifact<Action extends keyof ArtifactActions>(
  workspaceId: string,
  artifactId: Id,
  action: Action,
  params: ArtifactActions[Action],
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, artifact_id: artifactId, action, ...params };
  const data = await changeForData('manage-artifact', fields as Fields<'manage-artifact'>, token);
  notifyDataChanged('artifact', workspaceId);
  // Publishing changes nothing about it.
  if (action !== 'publish' && action !== 'unpublish') sendWindowEvent('qv:artifacts-updated');
  return data;
}

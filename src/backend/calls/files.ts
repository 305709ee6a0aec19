import type { DocumentFile } from '../../records/document';
import type { ServerReply } from '../caller';
import { sessionFetch, type Token } from './request';

/** The workspace's stored files, those of one folder, or those in no folder. */
export async function getAllFiles(
  workspaceId: string,
  token?: Token,
  { documentId, unorganized }: { documentId?: number | null; unorganized?: boolean } = {},
) {
  const fields = {
    workspace_id: workspaceId,
    ...(unorganized ? { unorganized: true } : { document_id: documentId || undefined }),
  };
  const reply = await sessionFetch<ServerReply<DocumentFile[]>>('get-all-files', fields, token);
  return reply.data || [];
}

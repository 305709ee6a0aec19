import type { StorageUsage } from '../../src/records/storage';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

const documents = /^(text\/|application\/(pdf|rtf|json|msword|vnd\.(ms-|oasis\.|openxmlformats-)))/;
const archives = /^application\/(zip|gzip|x-(tar|7z|rar|gzip|zip|bzip2)|vnd\.rar)/;

/** The kinds that the account's storage page tells apart. */
export function kindOfFile(mimeType: string): string {
  if (mimeType.startsWith('image/')) return 'images';
  if (mimeType.startsWith('video/')) return 'video';
  if (mimeType.startsWith('audio/')) return 'audio';
  if (archives.test(mimeType)) return 'archives';
  return documents.test(mimeType) ? 'documents' : 'other';
}

export async function usageOf(db: Database, workspaceId: string): Promise<StorageUsage> {
  const types = await db.many<{ mime_type: string; bytes: number; count: number }>(sql`
    select mime_type, sum(size) as bytes, count(*) as count from stored_objects
    where workspace_id = ${workspaceId} group by mime_type`);
  const usage: StorageUsage = { totalBytes: 0, totalFiles: 0, byType: {}, biggest: [] };
  for (const { mime_type, bytes, count } of types) {
    const kind = kindOfFile(mime_type);
    const sum = usage.byType[kind] ?? { bytes: 0, count: 0 };
    usage.byType[kind] = { bytes: sum.bytes + bytes, count: sum.count + count };
    usage.totalBytes += bytes;
    usage.totalFiles += count;
  }
  const biggest = await db.many<{ id: number; name: string; bytes: number; mime_type: string }>(sql`
    select id, file_name as name, file_size as bytes, mime_type from document_files
    where workspace_id = ${workspaceId} order by file_size desc, id limit 10`);
  usage.biggest = biggest.map(({ mime_type, ...file }) => ({
    ...file,
    type: kindOfFile(mime_type),
  }));
  return usage;
}

import { TIPOS_DE_ITEM } from '../../items/folder';
import { readJson, writeJson } from '../../platform/storage';
import type { DocumentFile } from '../../records/document';
import { isRecord } from '../../records/isRecord';
import { keyOf } from '../items';
import { type DocTab, NO_TABS, type OpenTabs } from './rules';

const tabsKey = (workspaceId: string) => `qv_doc_tabs_${workspaceId}`;
const activeKey = (workspaceId: string) => `qv_doc_active_tab_${workspaceId}`;

export function writeTabs(workspaceId: string, { tabs, active }: OpenTabs) {
  writeJson(tabsKey(workspaceId), tabs);
  writeJson(activeKey(workspaceId), active);
}

export function readTabs(workspaceId: string): OpenTabs {
  const stored = readJson(tabsKey(workspaceId));
  if (!Array.isArray(stored)) return NO_TABS;
  const tabs = stored.flatMap((tab) => tabOf(tab) ?? []);
  const wanted = readJson(activeKey(workspaceId));
  const shown = tabs.find((tab) => keyOf(tab) === wanted || olderId(tab) === String(wanted));
  return { tabs, active: shown ? keyOf(shown) : null };
}

/**
 * Tabs were once stored as {"id": "file-9", "type": "file", "fileUrl": …}, and documents as "doc" or
 * without a type.
 */
function tabOf(stored: unknown): DocTab | null {
  if (!isRecord(stored)) return null;
  const { type: named = 'doc', id, name } = stored;
  const type = named === 'doc' ? 'document' : TIPOS_DE_ITEM.find((kind) => kind === named);
  if (!type || (typeof id !== 'string' && typeof id !== 'number')) return null;
  const prefix = `${type}-`;
  const own = typeof id === 'string' && id.startsWith(prefix) ? id.slice(prefix.length) : id;
  const tab = { type, id: own, name: typeof name === 'string' ? name : '' };
  return type === 'file' ? { ...tab, file: fileOf(stored, own) } : tab;
}

/** How the active tab was stored then. */
const olderId = ({ type, id }: DocTab) =>
  ['document', 'recap', 'canvas'].includes(type) ? String(id) : `${type}-${id}`;

function fileOf(stored: Record<string, unknown>, id: string | number): DocumentFile {
  if (isRecord(stored.file)) return stored.file as DocumentFile;
  const { name, fileUrl, mimeType, workspaceId, documentId, croppedUrl } = stored;
  return {
    id,
    file_name: String(name ?? ''),
    file_url: String(fileUrl ?? ''),
    mime_type: String(mimeType ?? ''),
    workspace_id: String(workspaceId ?? ''),
    document_id: Number(documentId) || null,
    cropped_url: typeof croppedUrl === 'string' ? croppedUrl : null,
  };
}

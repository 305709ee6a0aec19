import { htmlATexto } from '../../records/html';
import { isRecord } from '../../records/isRecord';
import type { WorkspaceRecord } from '../../records/workspace';

export const DIAS_DE_ALTA_NUEVA = 14;
const DAY_MS = 24 * 60 * 60 * 1000;

const LISTAS_DE_ALTA = [
  'tasks',
  'documents',
  'meetings',
  'canvases',
  'files',
  'knowledge',
] as const;

/** What the check reads of the loaded workspace; anything that isn't there counts as unknown. */
export type LoadedWorkspace = { workspaceId: string; incompleto?: boolean; dailyNote?: unknown } & {
  [list in (typeof LISTAS_DE_ALTA)[number]]?: unknown;
};

/** A workspace that its only owner has just got and not used yet: the set-up is offered there. */
export function esAltaNueva(
  workspace: WorkspaceRecord | null | undefined,
  bundle: LoadedWorkspace | null | undefined,
  now = Date.now(),
  workspaceCount = 1,
): boolean {
  if (workspace?.role !== 'owner' || workspaceCount !== 1) return false;
  const settings = workspace.settings ?? {};
  if (settings.ws_type || settings.alta_app) return false;
  const age = now - Date.parse(workspace.created_at ?? '');
  if (!(age <= DIAS_DE_ALTA_NUEVA * DAY_MS)) return false;
  if (!bundle || bundle.incompleto || bundle.workspaceId !== workspace.id) return false;
  if (!LISTAS_DE_ALTA.every((list) => isUntouched(bundle[list]))) return false;
  return Boolean(settings.bienvenida) || !notaTieneTexto(bundle.dailyNote);
}

/** Only the person's own entity is there from the start. */
function isUntouched(list: unknown): boolean {
  return Array.isArray(list) && list.every((item) => item?.es_yo === true);
}

/** Whether a daily note (blocks as JSON, or HTML) shows any text. */
export function notaTieneTexto(note: unknown): boolean {
  const content = isRecord(note) && 'content' in note ? note.content : note;
  if (typeof content !== 'string') return hasText(content);
  const text = content.trim();
  if (/^[[{]/.test(text)) {
    try {
      return hasText(JSON.parse(text));
    } catch {
      // Not blocks after all: read as HTML below.
    }
  }
  return htmlATexto(text) !== '';
}

function hasText(node: unknown): boolean {
  if (!isRecord(node)) return false;
  if (typeof node.text === 'string' && node.text.trim()) return true;
  return Object.values(node).some(hasText);
}

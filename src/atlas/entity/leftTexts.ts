/*
 * Brings a description typed earlier together with the entity as it is stored now, and saves it
 * through saveClosedText.
 */
import { getKnowledge, updateKnowledgeEntity } from '../../backend/calls/atlas';
import { storedAccessToken } from '../../backend/tokens';
import { saveClosedText } from '../../backend/typedText';
import { mergePlainText } from '../../records/mergeContents';

/** Saves what an earlier page left of the description of an entity. */
export async function saveLeftText(key: string): Promise<void> {
  // 'atlas_ws1_42' gives 'ws1' and '42'. Any other shape gives undefined for both, and nothing is
  // saved.
  const [, workspaceId, id] = /^atlas_([^_]+)_(\d+)$/.exec(key) ?? [];
  if (!workspaceId || !id) return;
  const list = await getKnowledge(workspaceId, null, storedAccessToken());
  const entity = list.find((each) => String(each.id) === id);
  if (!entity) return;
  // Sent along with the new text, as the version that the edit started from.
  const context_base = entity.context ?? '';
  await saveClosedText(key, {
    stored: context_base,
    save: (context) =>
      updateKnowledgeEntity(workspaceId, id, { context, context_base }, storedAccessToken()),
    merge: mergePlainText,
  });
}

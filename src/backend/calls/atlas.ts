import type { KnowledgeEntity } from '../../records/entity';
import type { ServerReply } from '../caller';
import { sessionFetch, shareInFlight, type Token } from './request';

/** `sombras` asks for the entities too that nobody has confirmed yet. */
export function getKnowledge(
  workspaceId: string,
  type?: string | null,
  token?: Token,
  { sombras = false } = {},
): Promise<KnowledgeEntity[]> {
  const key = `getKnowledgeEntities:${workspaceId}:${type ?? ''}${sombras ? ':sombras' : ''}`;
  return shareInFlight(key, async () => {
    const fields = {
      workspace_id: workspaceId,
      type: type || undefined,
      sombras: sombras ? '1' : undefined,
    };
    const reply = await sessionFetch<ServerReply<KnowledgeEntity[]>>(
      'get-knowledge',
      fields,
      token,
      'GET',
    );
    return reply.data || (reply as unknown as KnowledgeEntity[]);
  });
}

/** Creates the entities that don't exist yet; the reply holds those too that did. */
export const upsertKnowledge = (
  workspaceId: string,
  entities: { canonical_name: string; type: string }[],
  token?: Token,
) =>
  sessionFetch<ServerReply<KnowledgeEntity[]>>(
    'upsert-knowledge',
    { workspace_id: workspaceId, entities },
    token,
  );

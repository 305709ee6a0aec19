import type { KnowledgeEntity } from '../../records/entity';
import { useAtlasHost } from '../contexts';

/** What a tool outside keeps is changed there, and how a member is called in their profile. */
export function useMayChange({ es_yo, es_miembro, external_source }: KnowledgeEntity): boolean {
  const { canWrite } = useAtlasHost();
  return canWrite && !es_yo && !es_miembro && !external_source;
}

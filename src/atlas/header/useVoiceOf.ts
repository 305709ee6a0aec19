import { useQueryClient } from '@tanstack/react-query';
import { manageVoiceprintsDelete, manageVoiceprintsList } from '../../backend/calls/speakers';
import { changeRows, type List, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import type { KnowledgeEntity } from '../../records/entity';
import type { Voiceprint } from '../../records/voice';
import { useAtlasHost } from '../contexts';

/** The voices that recordings are compared with. */
const VOICES: List<Voiceprint> = {
  name: 'voiceprints',
  read: manageVoiceprintsList,
  isUntold: true,
};

export function useVoiceOf({ id }: KnowledgeEntity) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { rows } = useRows(VOICES, workspaceId);
  const { getToken } = useAuth();
  const client = useQueryClient();
  const voice = rows.find((each) => String(each.knowledge_entity_id) === String(id));
  return {
    hasVoice: voice !== undefined,
    /** Throws where it can't be forgotten. */
    remove:
      voice && canWrite
        ? () =>
            changeRows(client, VOICES, workspaceId, {
              save: () => manageVoiceprintsDelete(voice.id, getToken()),
              settle: (voices) => voices.filter((each) => each.id !== voice.id),
            })
        : null,
  };
}

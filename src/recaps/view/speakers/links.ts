import type { KnowledgeEntity } from '../../../records/entity';
import type { Meeting } from '../../../records/meeting';
import { etiquetaDeHablante, type SpeakerCentroid } from '../../../records/voice';
import { isLabelled } from './labels';

export interface SpeakerLink {
  entityId: KnowledgeEntity['id'];
  name: string;
}

/** Who is who, by the number of the speaker. */
export type Links = Readonly<Record<number, SpeakerLink>>;

/** What somebody says of a voice is more than any likeness. */
const TOLD = 1;

/** Whom somebody said the speakers are, also in an earlier visit. */
export function toldLinks({
  speaker_centroids,
  transcription_diarized,
}: Pick<Meeting, 'speaker_centroids' | 'transcription_diarized'>): Links {
  const links: Record<number, SpeakerLink> = {};
  for (const voice of speaker_centroids ?? []) {
    const { speaker, match } = voice;
    // A voice may also resemble one entirely; its lines are still without a name then.
    const isOpen = isLabelled(transcription_diarized ?? '', etiquetaDeHablante(voice));
    if (match?.score !== TOLD || match.knowledge_entity_id === null || isOpen) continue;
    links[speaker] = { entityId: match.knowledge_entity_id, name: match.name };
  }
  return links;
}

export const withLinks = (heard: readonly SpeakerCentroid[], links: Links): SpeakerCentroid[] =>
  heard.map((voice) => {
    const link = links[voice.speaker];
    if (!link) return voice;
    const match = { name: link.name, score: TOLD, knowledge_entity_id: Number(link.entityId) };
    return { ...voice, match: { ...match, id: voice.match?.id ?? null } };
  });

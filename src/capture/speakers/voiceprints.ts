import { removeKey } from '../../platform/storage';
import {
  normalizarVector,
  productoPunto,
  type SpeakerCentroid,
  type Voiceprint,
} from '../../records/voice';
import { reaches } from './limits';

/** A stored voice, also in the words that older records use. */
export type RegistroDeVoz = Partial<Omit<Voiceprint, 'id'>> & {
  id: Voiceprint['id'];
  vector?: number[];
  name?: string;
};

let fijadas: readonly RegistroDeVoz[] = [];

/** The voices that speakers are compared with: those of people in the atlas. */
export const voiceprintsFijadas = (): readonly RegistroDeVoz[] => fijadas;

export function fijarVoiceprints(list: unknown): void {
  const records: RegistroDeVoz[] = Array.isArray(list) ? list : [];
  fijadas = records.filter((record) => record?.knowledge_entity_id != null);
  // Voices were once stored on the device.
  removeKey('qv_diar_voiceprints_v1');
}

export const voiceprintDeRegistro = (record: RegistroDeVoz) => ({
  vec: normalizarVector(record.embedding ?? record.vector ?? []),
  name: record.label || record.name || 'Hablante',
  id: record.id,
  knowledge_entity_id: record.knowledge_entity_id ?? null,
});

/** Two voices that are less alike are taken for two people. */
const SAME_VOICE = 0.72;

/** The known person who sounds most like somebody, if anybody does. */
export function voiceprintMasParecido(
  vector: readonly number[],
  { threshold = SAME_VOICE, list = fijadas }: { threshold?: number; list?: typeof fijadas } = {},
): NonNullable<SpeakerCentroid['match']> | null {
  const voice = normalizarVector(vector);
  let best: SpeakerCentroid['match'] = null;
  for (const record of list) {
    const { vec, ...person } = voiceprintDeRegistro(record);
    if (vec.length === 0 || person.knowledge_entity_id === null) continue;
    const score = productoPunto(voice, vec);
    if (!best || score > best.score) best = { ...person, score };
  }
  return best && reaches(best.score, threshold) ? best : null;
}

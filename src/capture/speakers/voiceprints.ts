import { removeKey } from '../../platform/storage';
import { normalizarVector, type Voiceprint } from '../../records/voice';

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

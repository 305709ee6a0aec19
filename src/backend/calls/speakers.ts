/*
 * Works on voices at three levels: the speakers of one transcript, the voiceprints of a workspace,
 * and the user's own fingerprints. Readings and transcript requests use `callServerFunction`;
 * saving and deleting use `callUntilAnswered`, which goes on until the server answers. Embeddings
 * become plain arrays on the way out, and most replies are unwrapped by a cast that checks nothing
 * at run time.
 */
import type { VoiceFingerprint, Voiceprint } from '../../records/voice';
import { callServerFunction } from '../caller';
import { callUntilAnswered } from '../untilAnswered';
import type { Token } from './request';

// Who speaks in a transcript

/** Speakers of a transcript that are one and the same. */
export const mergeSpeakers = (transcript: string, token: Token, workspaceId: string) =>
  callServerFunction('merge-speakers', { transcript, workspace_id: workspaceId }, token);

/** Names by the letter that a transcript gives a speaker. */
export async function inferSpeakerNames(transcript: string, token: Token, workspaceId: string) {
  type Speakers = Record<string, { name?: string }>;
  const reply = await callServerFunction(
    'infer-speaker-names',
    { transcript, workspace_id: workspaceId },
    token,
  );
  // Callers can index `speakers` without a check: a reply lacking it becomes an empty record, and
  // its other fields are dropped. Naming `speakers` again after the spread changes no value but
  // makes it non-optional in the type.
  return reply.speakers ? { ...reply, speakers: reply.speakers } : { speakers: {} as Speakers };
}

// The voices of the people in the atlas

export async function manageVoiceprintsList(workspaceId: string, token?: Token) {
  const reply = await callServerFunction(
    'manage-voiceprints',
    { action: 'list', workspace_id: workspaceId },
    token,
  );
  return (reply as { items: Voiceprint[] }).items;
}

type HeardVoice = Pick<Voiceprint, 'label' | 'embedding' | 'weight'> & {
  knowledge_entity_id?: number | null;
};

export async function manageVoiceprintsUpsert(
  workspaceId: string,
  { knowledge_entity_id = null, label, embedding, weight }: HeardVoice,
  token?: Token,
) {
  // JSON writes a typed array holding 0.5 and 0.25 as {"0":0.5,"1":0.25}; `Array.from` makes it
  // [0.5,0.25].
  const fields = { knowledge_entity_id, label, embedding: Array.from(embedding), weight };
  const reply = await callUntilAnswered(
    'manage-voiceprints',
    { action: 'upsert', workspace_id: workspaceId, ...fields },
    token,
  );
  return (reply as { item: Voiceprint }).item;
}

/**
 * Takes the `id` alone, without the workspace that listing and saving send.
 */
export const manageVoiceprintsDelete = (id: number, token?: Token) =>
  callUntilAnswered('manage-voiceprints', { action: 'delete', id }, token);

// The user's own voice

export async function huellaDeVozLeer(token?: Token) {
  const reply = await callServerFunction('huella-de-voz', { accion: 'leer' }, token);
  return (reply as { huellas: VoiceFingerprint[] }).huellas;
}

export async function huellaDeVozGuardar(
  { aparato, embedding, modelo, idioma, frases, version }: VoiceFingerprint,
  token?: Token,
) {
  const fields = { aparato, embedding: Array.from(embedding), modelo, idioma, frases, version };
  const reply = await callUntilAnswered('huella-de-voz', { accion: 'guardar', ...fields }, token);
  return (reply as { huella: VoiceFingerprint }).huella;
}

/**
 * No field picks out one fingerprint; the request carries just the action and the token.
 */
export const huellaDeVozBorrar = (token?: Token) =>
  callUntilAnswered('huella-de-voz', { accion: 'borrar' }, token);

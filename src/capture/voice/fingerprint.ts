import {
  huellaDeVozBorrar,
  huellaDeVozGuardar,
  huellaDeVozLeer,
} from '../../backend/calls/speakers';
import { storedUser } from '../../backend/tokens';
import { sendWindowEvent } from '../../backend/windowEvents';
import { escribirFecha } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { messageOf } from '../../platform/messageOf';
import { readJson, writeJson } from '../../platform/storage';
import { normalizarVector, type VoiceFingerprint } from '../../records/voice';
import type { Vector } from './vectors';

type Token = string | null | undefined;

const MODEL = 'wespeaker-r34-uint8';
const VERSION = 'huella-2026-09-30';
/** For when the server can't be reached. */
const CACHE = 'qv_huella_de_voz_v1';

let known: { userId: string | undefined; huellas: VoiceFingerprint[]; vectors: Vector[] } | null =
  null;

/** Another person may have signed in since in this very page. */
const own = () => (known && known.userId === storedUser()?.id ? known : null);

export const getVoiceFingerprints = (): readonly VoiceFingerprint[] => own()?.huellas ?? [];
/** Those that can be compared with what is heard now. */
export const usableVectors = (): readonly Vector[] => own()?.vectors ?? [];
export const hasVoiceFingerprint = (): boolean => usableVectors().length > 0;

function take(huellas: VoiceFingerprint[]): VoiceFingerprint[] {
  const usable = huellas.filter(
    ({ modelo, embedding }) => modelo === MODEL && Array.isArray(embedding) && embedding.length > 0,
  );
  const vectors = usable.map(({ embedding }) => normalizarVector(embedding));
  known = { userId: storedUser()?.id, huellas, vectors };
  return huellas;
}

function keep(huellas: VoiceFingerprint[]): VoiceFingerprint[] {
  writeJson(CACHE, huellas);
  return take(huellas);
}

/** Never rejects: without the server the last known ones count. */
export async function loadVoiceFingerprints(token?: Token): Promise<readonly VoiceFingerprint[]> {
  const userId = storedUser()?.id;
  try {
    const huellas = await huellaDeVozLeer(token);
    return userId === storedUser()?.id ? keep(huellas) : [];
  } catch (error) {
    console.warn(
      '[huella] no se pudieron leer las huellas, uso la última conocida:',
      messageOf(error),
    );
    const cached = readJson(CACHE);
    return take(Array.isArray(cached) ? cached : []);
  }
}

interface NewFingerprint {
  vector: Vector;
  idioma: string;
  frases: number;
}

export async function saveVoiceFingerprint(
  { vector, idioma, frases }: NewFingerprint,
  token?: Token,
): Promise<VoiceFingerprint> {
  const huella = await huellaDeVozGuardar(
    {
      aparato: IS_NATIVE ? 'telefono' : 'escritorio',
      embedding: [...vector],
      modelo: MODEL,
      idioma,
      frases,
      version: VERSION,
    },
    token,
  );
  if (!huella) throw new Error('no se pudo guardar la huella');
  keep([huella]);
  sendWindowEvent('qv:huella-de-voz');
  return huella;
}

export async function deleteVoiceFingerprint(token?: Token): Promise<void> {
  await huellaDeVozBorrar(token);
  keep([]);
  sendWindowEvent('qv:huella-de-voz');
}

/** When it was recorded, and in which language. */
export const describirHuella = ({ updated_at, idioma }: VoiceFingerprint) => ({
  fecha: escribirFecha(updated_at, { day: 'numeric', month: 'numeric', year: 'numeric' }) ?? '',
  idioma,
});

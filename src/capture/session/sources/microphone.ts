import { traducir } from '../../../i18n';
import { messageOf } from '../../../platform/messageOf';
import { CAPTURE_CONSTRAINTS } from '../../audio';
import { CaptureRefused, type Holdings } from './types';

/** Browsers hide them from pages that others could read along. */
export function devices(): MediaDevices {
  if (navigator.mediaDevices) return navigator.mediaDevices;
  throw new CaptureRefused(
    traducir(
      'El navegador solo deja grabar en direcciones seguras: abrí Quorvanelle con https o en la misma máquina.',
    ),
  );
}

const openMicrophone = async (held: Holdings) =>
  held.stream(await devices().getUserMedia(CAPTURE_CONSTRAINTS));

export async function requireMicrophone(held: Holdings): Promise<MediaStream> {
  try {
    return await openMicrophone(held);
  } catch (error) {
    throw microphoneRefused(error);
  }
}

/** Why there is no microphone, in words that help. */
export function microphoneRefused(error: unknown): CaptureRefused {
  if (error instanceof CaptureRefused) return error;
  return new CaptureRefused(`${traducir('No se pudo acceder al micrófono: ')}${reasonOf(error)}`);
}

/** Browsers say it in English, and not what can be done. */
function reasonOf(error: unknown): string {
  switch (error instanceof Error ? error.name : '') {
    case 'NotAllowedError':
      return traducir('el navegador no tiene permiso. Habilitalo junto a la dirección.');
    case 'NotFoundError':
      return traducir('no hay ninguno conectado.');
    case 'NotReadableError':
      return traducir('lo está usando otra aplicación.');
    default:
      return messageOf(error);
  }
}

/** Beside the system's sound the microphone may be missing. */
export async function tryMicrophone(held: Holdings): Promise<MediaStream | null> {
  try {
    return await openMicrophone(held);
  } catch (error) {
    console.warn('[rec] se sigue sin micrófono:', error);
    return null;
  }
}

import { isoDay } from '../../../records/days';
import { dosCifras } from '../../../records/durations';

/** A screenshot as it came from the desktop host. */
export interface Captura {
  /** In base64. */
  png: string;
  nombre: string;
}

export function nombreDeCaptura(at = new Date()): string {
  const time = [at.getHours(), at.getMinutes(), at.getSeconds()];
  return `Captura ${isoDay(at)} ${time.map(dosCifras).join('.')}`;
}

export function archivoDe({ png, nombre }: Captura): File {
  const bytes = Uint8Array.from(atob(png), (char) => char.charCodeAt(0));
  return new File([bytes], `${nombre}.png`, { type: 'image/png' });
}

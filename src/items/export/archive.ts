import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';
import { askWorker } from '../storedFile/askWorker';
import type { ZipFolder } from './ZipFolder';

const LONGEST = 10 * 60_000;

/** The archive of a folder, packed in a thread of our own: those that the packer would start, the page's policy forbids. */
export function archiveOf(root: ZipFolder): Promise<Blob> {
  const worker = new Worker(new URL('./zipWorker.ts', import.meta.url), { type: 'module' });
  return askWorker<Blob>(worker, root.entries, { longest: LONGEST });
}

const TOLD = 3;

/** An archive that lacks something must not pass for a whole one. */
export function tellMissing(missing: readonly string[]): void {
  if (missing.length === 0) return;
  const nombres = missing.slice(0, TOLD).join(', ') + (missing.length > TOLD ? '…' : '');
  mostrarError(traducir('El ZIP salió incompleto. Falta: {{nombres}}', { nombres }));
}

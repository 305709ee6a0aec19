import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';
import { ZIP_OPTIONS, type ZipFolder } from './ZipFolder';

/** The archive of a folder, packed outside of the page's own thread. */
export async function archiveOf(root: ZipFolder): Promise<Blob> {
  // Comes when somebody exports.
  const { zip } = await import('fflate');
  const data = await new Promise<Uint8Array<ArrayBuffer>>((resolve, reject) =>
    zip(root.entries, ZIP_OPTIONS, (error, archive) =>
      error ? reject(error) : resolve(archive as Uint8Array<ArrayBuffer>),
    ),
  );
  return new Blob([data], { type: 'application/zip' });
}

const TOLD = 3;

/** An archive that lacks something must not pass for a whole one. */
export function tellMissing(missing: readonly string[]): void {
  if (missing.length === 0) return;
  const nombres = missing.slice(0, TOLD).join(', ') + (missing.length > TOLD ? '…' : '');
  mostrarError(traducir('El ZIP salió incompleto. Falta: {{nombres}}', { nombres }));
}

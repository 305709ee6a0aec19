import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';

/** Says which file isn't there, and why, where that is known. */
export function tellNotUploaded({ name }: Pick<File, 'name'>, error: unknown): void {
  console.error('[upload]', name, error);
  const told = traducir('No se pudo subir «{{nombre}}».', { nombre: name });
  mostrarError(`${told} ${textoDeError(error, '')}`.trim());
}

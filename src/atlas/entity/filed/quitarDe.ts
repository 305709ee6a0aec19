import { Unlink } from 'lucide-react';
import { traducir } from '../../../i18n';
import { type AccionDeMenu, cambioOptimista } from '../../../ui/kit';

/** The entry that takes something off the entity on whose page it shows. */
export const quitarDe = (nombre: string, guardar: () => Promise<unknown>): AccionDeMenu => ({
  key: 'quitar',
  grupo: 'editar',
  label: traducir('Quitar de «{{n}}»', { n: nombre }),
  Icono: Unlink,
  onClick: () => void cambioOptimista({ guardar, error: traducir('No se pudo quitar.') }),
});

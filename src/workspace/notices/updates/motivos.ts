import { traducir } from '../../../i18n';

/** Why the new version doesn't install by itself, and what to do about it. */
export function motivoDeActualizacion(motivo: string | null): string {
  switch (motivo) {
    case 'mover-a-aplicaciones':
      return traducir('Para que se actualice sola, mové Quorvanelle a Aplicaciones');
    case 'permisos':
    case 'no-se-aplico':
      return traducir('No se pudo instalar sola: bajala e instalala a mano');
    case 'firma':
      return traducir('No se instaló: la descarga no venía firmada por Quorvanelle');
    case 'integridad':
      return traducir('La descarga llegó incompleta: bajala de nuevo');
    case 'sin-espacio':
      return traducir('No hay lugar en el disco para la actualización');
    default:
      return traducir('Se baja del sitio y se instala a mano');
  }
}

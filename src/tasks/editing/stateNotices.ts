import { traducir } from '../../i18n';
import type { EstadoDeTarea, ScreenTask } from '../../records/task';
import { avisar } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';

export const avisarDelDuenio = (): void =>
  avisar(traducir('Las etiquetas de una tarea de un tablero compartido las cambia su dueño.'), {
    tipo: 'info',
  });

const isClosed = (estado: EstadoDeTarea) => estado === 'done' || estado === 'cancelled';

/** What is told of a task that went from one state to another; null where the screen shows it. */
export function avisoDeEstado(
  { title }: Pick<ScreenTask, 'title'>,
  before: EstadoDeTarea,
  after: EstadoDeTarea,
): string | null {
  const short = title.length > 40 ? `${title.slice(0, 40).trimEnd()}…` : title;
  if (isClosed(after)) {
    const what = after === 'done' ? traducir('marcada como hecha') : traducir('cancelada');
    return `"${short}" ${what}`;
  }
  if (isClosed(before)) return traducir('«{{title}}» vuelve al radar', { title: short });
  if (after === 'backlog') return traducir('Al backlog');
  return before === 'backlog' ? traducir('De vuelta en el radar') : null;
}

/** What is told where that could not be saved; closing an open task says why. */
export function fallaDeEstado(
  before: EstadoDeTarea,
  after: EstadoDeTarea,
): string | ((error: unknown) => string) {
  if (isClosed(before)) {
    return isClosed(after)
      ? traducir('No se pudo cambiar el estado de la tarea.')
      : traducir('No se pudo reabrir la tarea.');
  }
  if (isClosed(after)) {
    const what =
      after === 'done' ? traducir('Error al guardar: ') : traducir('Error al cancelar: ');
    return (error) => what + textoDeError(error, traducir('el servidor no responde.'));
  }
  return [before, after].includes('backlog')
    ? traducir('No se pudo cambiar el backlog.')
    : traducir('No se pudo cambiar el estado de la tarea.');
}

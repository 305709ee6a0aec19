import { closeDayNote, reopenDayNote } from '../../backend/calls/days';
import { sincronizarClickUp, sincronizarJira } from '../../backend/calls/outsideTools';
import { provisionalDayClosed } from '../../backend/provisional';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { MOST_LINES } from '../../records/provisional';
import { avisar, mostrarError } from '../../ui/kit';
import { textoDeFallo } from '../../ui/textoDeError';
import { useDailyScreen } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { DemasiadasTareas, leerRevision } from './leerRevision';
import { conLoQueLlego, pedidoDeCierre, type Revision } from './revision';

const YA_CERRADO = traducir('Este día ya está cerrado.');

/** Closes days and opens them again. Each answers whether it worked, and has told the person if not. */
export function useCloseDayFlow() {
  const { workspaceId } = useDailyScreen();
  const { getToken } = useAuth();

  /** With the last words saved, which may be in it. */
  async function revisar(day: DayNote): Promise<Revision | null> {
    try {
      await day.saveNow();
      const { content } = day.getView();
      return await leerRevision({ workspaceId, date: day.date, content }, getToken());
    } catch (error) {
      console.error('Error reading day:', error);
      mostrarError(
        error instanceof DemasiadasTareas
          ? traducir(
              'El día tiene más de {{n}} tareas: pasá una parte a otro día o a un documento.',
              {
                n: MOST_LINES,
              },
            )
          : traducir('No se pudo leer el día. Probá de nuevo.'),
      );
      return null;
    }
  }

  async function cerrar(day: DayNote, revision: Revision): Promise<boolean> {
    const { date } = day;
    // By somebody else, while this one was being looked through.
    if (day.getView().closed_at) {
      mostrarError(YA_CERRADO);
      return true;
    }
    day.lock(true);
    try {
      await day.saveNow();
      // With what colleagues have written in it since it was looked through.
      await day.refresh();
      const { id, content } = day.getView();
      const now = await leerRevision({ workspaceId, date, content }, getToken());
      const request = pedidoDeCierre(conLoQueLlego(revision, now));
      await closeDayNote(workspaceId, id, date, request, getToken());
    } catch (error) {
      console.error('Error closing day:', error);
      const isClosed = messageOf(error).includes('already closed');
      if (isClosed) await day.refresh().catch(() => {});
      day.lock(false);
      mostrarError(
        isClosed
          ? YA_CERRADO
          : `${traducir('Error al cerrar el día:')} ${textoDeFallo(messageOf(error))}`,
      );
      return isClosed;
    }
    avisar(traducir('Día cerrado exitosamente'));
    provisionalDayClosed(workspaceId, date);
    sendWindowEvent('qv:ghost-tasks-changed');
    sendWindowEvent('qv:day-closed', { workspaceId, date });
    void alsoOutside(sincronizarClickUp, 'clickup-sync-complete');
    void alsoOutside(sincronizarJira, 'jira-sync-complete');
    return true;
  }

  /** Whoever has no such tool connected is refused, which is nobody's concern. */
  async function alsoOutside(
    sync: typeof sincronizarClickUp,
    done: 'clickup-sync-complete' | 'jira-sync-complete',
  ) {
    const isDone = await sync(workspaceId, getToken()).then(
      () => true,
      () => false,
    );
    if (isDone) sendWindowEvent(done);
  }

  async function reabrir(day: DayNote): Promise<boolean> {
    const { id } = day.getView();
    try {
      if (id !== null) await reopenDayNote(workspaceId, id, getToken());
    } catch (error) {
      console.error('Error reopening day:', error);
      mostrarError(`${traducir('Error al reabrir el día:')} ${textoDeFallo(messageOf(error))}`);
      return false;
    }
    await day.refresh().catch(() => {});
    avisar(traducir('Día reabierto correctamente'));
    sendWindowEvent('qv:ghost-tasks-changed');
    return true;
  }

  return { revisar, cerrar, reabrir };
}

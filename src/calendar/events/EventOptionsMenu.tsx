import { AudioLines, CalendarDays, Link2, Mic, SquareArrowOutUpRight } from 'lucide-react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { entrada, itemEliminar, itemMoverA } from '../../items/menu';
import { type EntidadElegida, useElegirDestino } from '../../items/move/useElegirDestino';
import type { Scope } from '../../records/calendar/series';
import { entidadesDeTarea } from '../../records/taskRelations';
import { type AccionDeMenu, type Ancla, MenuDeOpciones } from '../../ui/kit';
import { useCalendarData, useCalendarHost, useCalendarNow, useEventActions } from '../contexts';
import type { Occurrence } from '../maps/events';
import { canRecordEvent } from './recording';

const COLOR_DE_RECAP = '#dc2626';
const AZUL = '#1C82FF';

/** What a caller can do with an event. What it leaves out isn't offered. */
interface On {
  abrir?: () => void;
  abrirRecap?: () => void;
  grabar?: () => void;
  verEnCalendario?: () => void;
  vincularTarea?: () => void;
  moverAEntidad?: (entidad: EntidadElegida) => void;
  eliminar?: () => void;
  /** Only this repetition. */
  eliminarEsta?: () => void;
}

interface MenuOf {
  on: On;
  recapId: number | null;
  soloLectura: boolean;
  /** Opens the choice of a project or organization. */
  elegirEntidad?: (alElegir: (entidad: EntidadElegida) => void) => void;
}

export function eventMenuActions({ on, recapId, soloLectura, elegirEntidad }: MenuOf) {
  const { moverAEntidad, eliminar, eliminarEsta } = on;
  const grupo = 'abrir';
  return [
    entrada(on.abrir, {
      key: 'abrir',
      label: traducir('Abrir'),
      Icono: SquareArrowOutUpRight,
      grupo,
    }),
    recapId
      ? entrada(on.abrirRecap, {
          key: 'recap',
          label: traducir('Abrir el recap'),
          Icono: AudioLines,
          grupo,
          color: COLOR_DE_RECAP,
        })
      : entrada(on.grabar, {
          key: 'grabar',
          label: traducir('Grabar'),
          Icono: Mic,
          grupo,
          color: COLOR_DE_RECAP,
        }),
    entrada(on.verEnCalendario, {
      key: 'calendario',
      label: traducir('Ver en el calendario'),
      Icono: CalendarDays,
      grupo,
      color: AZUL,
    }),
    ...(soloLectura
      ? []
      : [
          entrada(on.vincularTarea, {
            key: 'tarea',
            label: traducir('Vincular tarea'),
            Icono: Link2,
            grupo,
            color: AZUL,
          }),
          itemMoverA({
            alElegirEntidad:
              moverAEntidad && elegirEntidad ? () => elegirEntidad(moverAEntidad) : undefined,
          }),
          eliminar && borrado(eliminar, eliminarEsta),
        ]),
  ];
}

function borrado(
  eliminar: () => void,
  eliminarEsta: (() => void) | undefined,
): AccionDeMenu | null {
  if (!eliminarEsta) {
    return itemEliminar({ alEliminar: eliminar, confirmar: traducir('Sí, eliminar el evento') });
  }
  const all = itemEliminar({
    alEliminar: eliminar,
    confirmar: traducir('Sí, eliminar toda la serie'),
  });
  const only = { key: 'eliminarEsta', label: traducir('Sólo esta vez'), peligro: true };
  return all && { ...all, submenu: [{ ...only, onClick: eliminarEsta }, ...(all.submenu ?? [])] };
}

interface EventOptionsMenuProps {
  /** The menu shows while this is set. What it opened stays until it is closed itself. */
  menu: { event: Occurrence; ancla: Ancla } | null;
  onAbrir: (event: Occurrence) => void;
  onCerrar: () => void;
}

export function EventOptionsMenu({ menu, onAbrir, onCerrar }: EventOptionsMenuProps) {
  const { workspaceId, onStartRecording, isWorkspaceRecording } = useCalendarHost();
  const { recapOfEvent, readOnlyReason } = useCalendarData();
  const { handleEventDelete, asociarEventoAEntidad } = useEventActions();
  const now = useCalendarNow();
  const { abrir: elegir, elemento } = useElegirDestino(workspaceId);

  function acciones({ event, ancla }: NonNullable<typeof menu>) {
    const recapId = recapOfEvent(event);
    const canRecord = !isWorkspaceRecording && canRecordEvent(event, event._occDate, now);
    const eliminar = (scope: Scope) => () =>
      void handleEventDelete(event, scope, event._repetition);
    return eventMenuActions({
      recapId,
      soloLectura: readOnlyReason(event) !== null,
      elegirEntidad: (alElegir) =>
        elegir({ ancla, alElegir, titulo: event.title, yaEn: [...entidadesDeTarea(event)] }),
      on: {
        abrir: () => onAbrir(event),
        abrirRecap: () => recapId && sendWindowEvent('qv:chat-open-recap', { id: recapId }),
        ...(onStartRecording &&
          canRecord && { grabar: () => onStartRecording({ autoStart: true, evento: event }) }),
        moverAEntidad: (entidad) => void asociarEventoAEntidad(event, entidad),
        eliminar: eliminar('all'),
        ...(event.recurrence && { eliminarEsta: eliminar('this') }),
      },
    });
  }
  return (
    <>
      {menu && (
        <MenuDeOpciones
          forma="lista"
          ancla={menu.ancla}
          etiqueta={traducir('Opciones del evento')}
          acciones={acciones(menu)}
          onCerrar={onCerrar}
        />
      )}
      {elemento}
    </>
  );
}

import { RecapMenu } from '../../items/menu';
import { isoDay } from '../../records/days';
import { edicionNueva } from '../../taskPieces/editor/edition';
import { useTaskActions, useTaskOverlays } from '../../tasks/elsewhere';
import { useCalendarData, useCalendarOverlays, useEventActions, useLayersShown } from '../contexts';
import { EventDetailModal } from '../dialog/EventDetailModal';
import { EventOptionsMenu } from '../events/EventOptionsMenu';
import { useDragStore } from '../gestures/dragState';
import { EventChangeConfirm } from '../gestures/EventChangeConfirm';
import { GhostPopover } from '../panel/GhostPopover';
import { QuickEventPopover } from '../quick/QuickEventPopover';
import { QuickTaskPopover } from '../quick/QuickTaskPopover';
import type { Abierto } from './useOverlays';

interface CalendarOpenProps {
  abierto: Abierto | null;
  cerrar: () => void;
}

/** What lies over the calendar. Menus stay mounted: what they opened goes on without them. */
export function CalendarOpen({ abierto, cerrar }: CalendarOpenProps) {
  const { abrirEvento } = useCalendarOverlays();
  return (
    <>
      <EventOptionsMenu
        menu={abierto?.que === 'menu' ? abierto : null}
        onAbrir={abrirEvento}
        onCerrar={cerrar}
      />
      <RecapMenu
        menu={abierto?.que === 'recap' ? recapMenu(abierto) : null}
        on={{ verEnCalendario: undefined }}
        onCerrar={cerrar}
      />
      {abierto && <Dialogo abierto={abierto} cerrar={cerrar} />}
    </>
  );
}

const recapMenu = ({ ancla, recap }: Extract<Abierto, { que: 'recap' }>) => ({
  ancla,
  recap: { ...recap, parent_document_id: null },
});

function Dialogo({ abierto, cerrar }: { abierto: Abierto; cerrar: () => void }) {
  const { collections } = useCalendarData();
  const { eventsColor } = useLayersShown();
  const { nuevoEvento, confirmarMovimiento } = useCalendarOverlays();
  const { crearEvento, guardarEvento, ...events } = useEventActions();
  const { crear } = useTaskActions();
  const { nuevaTarea } = useTaskOverlays();
  const drag = useDragStore();

  switch (abierto.que) {
    case 'eventoRapido': {
      const { pedido } = abierto;
      const { fromTask } = pedido;
      return (
        <QuickEventPopover
          {...pedido}
          collections={collections.filter(({ can_write }) => can_write)}
          defaultColor={eventsColor}
          onClose={cerrar}
          onSave={(record) => {
            cerrar();
            void crearEvento(record, fromTask);
          }}
          onOpenDetail={(record) => nuevoEvento(record, fromTask)}
        />
      );
    }
    case 'tareaRapida':
      return (
        <QuickTaskPopover
          {...abierto.pedido}
          onClose={cerrar}
          onSave={({ title, dateStr }) => {
            cerrar();
            void crear(edicionNueva(title, dateStr));
          }}
          onOpenDetail={({ title, dateStr }) => {
            cerrar();
            nuevaTarea(edicionNueva(title, dateStr));
          }}
        />
      );
    case 'nuevo': {
      const { inicial, task, first } = abierto;
      return (
        <EventDetailModal
          event={null}
          inicial={inicial}
          dateStr={inicial.start_date}
          newFromTask={task}
          {...NOT_OF_NEW}
          onCreate={(record) => {
            cerrar();
            void crearEvento(record, task, first);
          }}
          onClose={cerrar}
        />
      );
    }
    case 'evento': {
      const { event, inicial, first } = abierto;
      return (
        <EventDetailModal
          event={event}
          inicial={inicial}
          dateStr={isoDay()}
          onCreate={() => {}}
          onSave={(record) => {
            cerrar();
            void guardarEvento(event, record, first);
          }}
          onMove={(change) => {
            cerrar();
            void events.confirmarCambio(change, first);
          }}
          onDelete={(scope) => {
            cerrar();
            const repetition = '_repetition' in event ? event._repetition : undefined;
            void events.handleEventDelete(event, scope, repetition);
          }}
          onDecline={async () => {
            const isDeclined = await events.handleEventDecline(event);
            if (isDeclined) cerrar();
            return isDeclined;
          }}
          onClose={cerrar}
        />
      );
    }
    case 'mover': {
      const { change } = abierto;
      const end = () => {
        cerrar();
        drag.set({ evMove: null });
      };
      return (
        <EventChangeConfirm
          cambioPendiente={change}
          setCambioPendiente={confirmarMovimiento}
          cancelarCambio={end}
          confirmarCambio={() => {
            end();
            void events.confirmarCambio(change);
          }}
        />
      );
    }
    case 'fantasma':
      return <GhostPopover ghostPopover={abierto} setGhostPopover={cerrar} />;
    default:
      return null;
  }
}

const NOT_OF_NEW = { onSave() {}, onMove() {}, onDelete() {}, onDecline: async () => false };

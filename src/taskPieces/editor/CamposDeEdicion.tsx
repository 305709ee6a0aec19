/*
 * Offers the fields that the editor shows only for a task that already exists: its span, status,
 * marks, person in charge and weekly plan. It keeps no state of its own; values are read from the
 * edition and each choice goes back through setEdition. Simple fields are merged in directly,
 * while dates of the span, statuses and urgency pass through helpers that take the whole edition
 * and return the next one. The status in an outside tool appears next to the app's own only when
 * there is a catalogue for it.
 */
import type { Dispatch, SetStateAction } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { ChipSelectorDeEntidad } from '../../entities/picker/ChipSelectorDeEntidad';
import type { ContextoDeSugerencias } from '../../entities/picker/useEntitySuggestions';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import type { KnowledgeEntity } from '../../records/entity';
import type { EstadosDeTareaExterna } from '../../records/outsideTools';
import type { EstadoExterno, TaskStatus } from '../../records/task';
import { isTaskUrgent } from '../../records/taskUrgency';
import { Button } from '../../ui/Button';
import { EstadoEnHerramienta } from '../outside/EstadoEnHerramienta';
import { STATUS_CONFIG } from '../states';
import { conEstado, conEstadoExterno, conFecha, conUrgencia, type EdicionDeTarea } from './edition';
import { BotonMarca, CampoDeFecha, FilaDeOpciones, Linea, SeccionDelEditor } from './piezas';

interface CamposDeEdicionProps {
  workspaceId: string;
  /** Who can take charge of it, in place of the people of the atlas. */
  personas: readonly KnowledgeEntity[] | undefined;
  /** What the task is about so far, with its title. */
  contexto: ContextoDeSugerencias;
  edition: EdicionDeTarea;
  /**
   * Receives either a whole edition or a function of the one before; both forms are used below.
   */
  setEdition: Dispatch<SetStateAction<EdicionDeTarea>>;
  /** The statuses that it can take in its outside tool, and the one that it has there. */
  catalogo: EstadosDeTareaExterna | null;
  /**
   * What the tool last reported, as saved in the task. A status chosen here but not yet saved is
   * in the edition's estadoExternoPedido instead.
   */
  estadoExterno: EstadoExterno | undefined;
}

/**
 * The shared configuration and a saved task use different words for a finished one: 'done' there
 * becomes 'completed' here.
 */
const STATUS_DE_ESTADO = { pending: 'pending', wip: 'wip', done: 'completed' } as const;

/**
 * Backlog is left out because it is a mark on a pending task here, with a button of its own, and
 * not a status. A key without an entry in the table above falls to 'cancelled', so a status added
 * to the configuration needs an entry there too. Pending gets no colour of its own.
 */
export const ESTADOS_DEL_EDITOR = STATUS_CONFIG.filter(({ key }) => key !== 'backlog').map(
  ({ key, label, color }): { id: TaskStatus; label: string; color?: string } => ({
    id: STATUS_DE_ESTADO[key as keyof typeof STATUS_DE_ESTADO] ?? 'cancelled',
    label,
    color: key === 'pending' ? undefined : color,
  }),
);

/**
 * Null is a real option, so choosing the first one clears a value declared before.
 */
const QUIEN_EJECUTA = [
  { id: null, label: traducir('Sin declarar') },
  { id: 'yo', label: traducir('Yo') },
  { id: 'otro', label: traducir('Otro') },
] as const;

/**
 * Here too null stands for no quota and is what gets written to plan_bucket when that option is
 * chosen.
 */
const CUOTAS = [
  { id: null, label: traducir('Ninguna') },
  { id: 'critico', label: traducir('Crítico'), color: 'var(--red)' },
  { id: 'medio', label: traducir('Medio'), color: 'var(--yellow)' },
  { id: 'operativa', label: traducir('Operativa'), color: 'var(--text-tertiary)' },
] as const;

/** What only a task that exists has. */
export function CamposDeEdicion({
  workspaceId,
  personas,
  contexto,
  edition,
  setEdition,
  catalogo,
  estadoExterno,
}: CamposDeEdicionProps) {
  // Suits fields that don't affect others. It merges into the latest edition, unlike the helpers
  // below, which start from the edition of this render.
  const edit = (change: Partial<EdicionDeTarea>) =>
    setEdition((before) => ({ ...before, ...change }));
  // The two ends of the span limit each other: with an end on 2026-03-20, the picker of the start
  // gets that day as its maximum, and the other way round. Clearing the span empties both at once.
  // The snooze can't be picked earlier than today.
  const { status, start_date: start, end_date: end, plan_snooze_until: until } = edition;
  // Only changes the help text: it warns that saving takes the task off the list, for a completed
  // task as for a cancelled one.
  const isClosing = status === 'completed' || status === 'cancelled';
  // Status and backlog are set together in both directions. Picking a status sends backlog as
  // false, and pressing the backlog mark sends the status as pending, so a task in progress that
  // goes to the backlog stops being in progress. Where the row of statuses gives no choice,
  // pending is used. The note on urgency shows while urgent is null or undefined, that is, while
  // nobody has fixed it by hand; the button still shows the urgency worked out for the edition.
  return (
    <>
      <SeccionDelEditor
        titulo={traducir('Tramo en la línea de tiempo')}
        ayuda={
          start && end
            ? traducir('Se dibuja como barra entre esas dos fechas.')
            : traducir('Sin tramo, la tarea se dibuja como un rombo en su vencimiento.')
        }
      >
        <CampoDeFecha
          etiqueta={traducir('Desde')}
          vacio={traducir('Desde…')}
          valor={start}
          max={end}
          onCambiar={(date) => setEdition(conFecha(edition, 'start_date', date))}
        />
        <CampoDeFecha
          etiqueta={traducir('Hasta')}
          vacio={traducir('Hasta…')}
          valor={end}
          min={start}
          onCambiar={(date) => setEdition(conFecha(edition, 'end_date', date))}
        />
        {(start || end) && (
          <Button
            variant="quiet"
            size="sm"
            onClick={() => edit({ start_date: null, end_date: null })}
          >
            {traducir('Quitar el tramo')}
          </Button>
        )}
      </SeccionDelEditor>

      <SeccionDelEditor
        titulo={traducir('Estado')}
        ayuda={
          (status === 'wip' &&
            traducir('En curso arranca el cronómetro: todas las vistas muestran desde cuándo.')) ||
          (isClosing && traducir('Al guardar sale de la lista y queda en el archivo.'))
        }
      >
        <FilaDeOpciones
          etiqueta={traducir('Estado')}
          opciones={ESTADOS_DEL_EDITOR}
          valor={status}
          onCambiar={(chosen) =>
            setEdition(
              conEstado(edition, { status: chosen ?? 'pending', backlog: false }, catalogo),
            )
          }
        />
        {catalogo && (
          <EstadoEnHerramienta
            catalogo={catalogo}
            actual={estadoExterno}
            pedido={edition.estadoExternoPedido}
            onElegir={(chosen) =>
              setEdition(conEstadoExterno(edition, catalogo, chosen, estadoExterno?.nombre))
            }
          />
        )}
      </SeccionDelEditor>

      <SeccionDelEditor
        titulo={traducir('Marcas')}
        ayuda={[
          (edition.urgent ?? null) === null &&
            traducir('La urgencia hoy sale sola de la fecha. Tocarla la fija a mano.'),
          edition.backlog &&
            traducir(
              'En el backlog sigue pendiente: sólo deja de listarse hasta que prendas el filtro.',
            ),
        ]
          .filter(Boolean)
          .join(' ')}
      >
        <BotonMarca
          label={traducir('Urgente')}
          color="var(--red)"
          activa={isTaskUrgent(edition)}
          onCambiar={(wanted) => setEdition(conUrgencia(edition, wanted))}
        />
        <BotonMarca
          label={traducir('Backlog')}
          color="var(--yellow)"
          activa={edition.backlog === true}
          onCambiar={(backlog) =>
            setEdition(conEstado(edition, { backlog, status: 'pending' }, catalogo))
          }
        />
      </SeccionDelEditor>

      <SeccionDelEditor titulo={traducir('Responsable')}>
        <Responsable
          workspaceId={workspaceId}
          personas={personas}
          contexto={contexto}
          edition={edition}
          edit={edit}
        />
      </SeccionDelEditor>

      <SeccionDelEditor titulo={traducir('Plan de la semana')}>
        <Linea label={traducir('Quién la ejecuta')}>
          <FilaDeOpciones
            etiqueta={traducir('Quién la ejecuta')}
            opciones={QUIEN_EJECUTA}
            valor={edition.owner}
            onCambiar={(owner) => edit({ owner })}
          />
        </Linea>
        <Linea label={traducir('Cuota')}>
          <FilaDeOpciones
            etiqueta={traducir('Cuota')}
            opciones={CUOTAS}
            valor={edition.plan_bucket}
            onCambiar={(bucket) => edit({ plan_bucket: bucket })}
          />
        </Linea>
        <Linea label={traducir('El planificador la saltea hasta')}>
          <CampoDeFecha
            etiqueta={traducir('El planificador la saltea hasta')}
            vacio={traducir('Se planifica normal')}
            valor={until}
            min={isoDay()}
            onCambiar={(date) => edit({ plan_snooze_until: date })}
          />
          {until && (
            <Button variant="quiet" size="sm" onClick={() => edit({ plan_snooze_until: null })}>
              {traducir('Despertarla')}
            </Button>
          )}
        </Linea>
      </SeccionDelEditor>
    </>
  );
}

interface ResponsableProps
  extends Pick<CamposDeEdicionProps, 'workspaceId' | 'personas' | 'contexto'> {
  edition: EdicionDeTarea;
  edit: (change: Partial<EdicionDeTarea>) => void;
}

/**
 * Shows who is in charge and lets the reader change or clear it. The button to clear appears only
 * when there is an id, and writes null.
 */
function Responsable({ workspaceId, personas, contexto, edition, edit }: ResponsableProps) {
  // With a given list of people the atlas isn't asked for: the hook still runs, but with null. An
  // empty list counts as given, so it doesn't fall back to the atlas.
  const { rows: atlas } = useRows(ENTITIES, personas ? null : workspaceId);
  const id = edition.assignee_entity_id ?? null;
  // Compared as text because ids may be numbers or strings. Where nobody matches, for instance
  // while the rows are still loading, the chip keeps the id and shows a generic name, so an
  // assigned task doesn't look unassigned.
  const person = (personas ?? atlas).find((entity) => String(entity.id) === String(id));
  return (
    <>
      <ChipSelectorDeEntidad
        tipo="person"
        workspaceId={workspaceId}
        opciones={personas}
        contexto={contexto}
        ent={id === null ? null : { id, nombre: person?.canonical_name ?? traducir('Persona') }}
        vacio={traducir('Sin asignar')}
        poner={traducir('Elegir responsable')}
        cambiar={traducir('Cambiar el responsable')}
        onElegir={(entity) => edit({ assignee_entity_id: entity?.id ?? null })}
      />
      {id !== null && (
        <Button variant="quiet" size="sm" onClick={() => edit({ assignee_entity_id: null })}>
          {traducir('Quitar')}
        </Button>
      )}
    </>
  );
}

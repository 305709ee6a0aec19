import { Plus } from 'lucide-react';
import { type CSSProperties, useRef } from 'react';
import { isSameId } from '../../backend/madeHere';
import { traducir } from '../../i18n';
import { estaCerrada } from '../../records/task';
import {
  DragHandleIcon,
  draggedConceptInMemory,
  draggedConceptIs,
  setDraggedConcept,
} from '../../ui/drag';
import { SinTareas } from '../../ui/kit';
import { RowName } from '../../ui/rowName';
import { useOnceNear } from '../../ui/useOnceNear';
import type { GrupoDeNacimiento } from '../editing/useCreateActions';
import { useIdPedido, useTaskActions } from '../screen/contexts';
import type { ColumnaDeVista, GruposDeVista } from '../views/columns';
import { CuerpoDeColumna } from './CuerpoDeColumna';
import styles from './KanbanBoard.module.css';
import { MenuDeColumna } from './MenuDeColumna';
import { NuevaTareaEnColumna } from './NuevaTareaEnColumna';
import { TaskCard } from './TaskCard';

interface ColumnaProps {
  columna: ColumnaDeVista;
  /** Its cards are there from the beginning; those of others once they come near. */
  primera: boolean;
  /** Closed tasks have columns of their own, and leave them by being dragged. */
  porEstado: boolean;
  /** Something is held over it. */
  apuntada: boolean;
  onApuntar: (isOver: boolean) => void;
  onSoltar: (transfer: DataTransfer) => void;
  onRenombrar: GruposDeVista['onRenombrar'];
  /** Takes it to the place of its neighbour; undefined where there is none. */
  onMover: (paso: -1 | 1) => (() => void) | undefined;
  /** The group of the task that is being written here. */
  escribiendo: GrupoDeNacimiento | null;
  onEscribir: (group: GrupoDeNacimiento | null) => void;
}

/** What a column takes: tasks, lines of notes, and another column that changes places with it. */
const SE_SUELTA = 'tarea provisoria columna';

export function Columna({
  columna,
  primera,
  porEstado,
  apuntada,
  onApuntar,
  onSoltar,
  onRenombrar,
  onMover,
  escribiendo,
  onEscribir,
}: ColumnaProps) {
  const { crearEnGrupo } = useTaskActions();
  const frame = useRef<HTMLElement>(null);
  const { id, label, color, Icono, tasks, nacimiento, extra } = columna;
  const pedida = useIdPedido();
  const wanted = pedida !== null && tasks.find((task) => isSameId(task.id, pedida));
  const isNear = useOnceNear(frame, primera || Boolean(wanted));
  const dragged = draggedConceptInMemory();
  const isDragged = dragged?.tipo === 'columna' && dragged.id === id;
  const card = (task: (typeof tasks)[number]) => (
    <TaskCard key={task.id} task={task} columnaId={id} cerradasSeMueven={porEstado} />
  );
  const open = porEstado ? tasks : tasks.filter((task) => !estaCerrada(task));
  const closed = porEstado ? [] : tasks.filter(estaCerrada);
  const cards = [
    ...open.map(card),
    open.length > 0 && closed.length > 0 && (
      <span key="closed" className={styles.closed}>
        {traducir('Cerradas')}
      </span>
    ),
    ...closed.map(card),
    tasks.length === 0 && !escribiendo && <SinTareas key="none" />,
  ].filter((part) => part !== false);
  const place = wanted ? cards.findIndex(({ key }) => key === String(wanted.id)) + 1 : null;

  return (
    <section
      ref={frame}
      className={styles.column}
      style={{ '--group': color } as CSSProperties}
      aria-label={label}
      data-suelta={SE_SUELTA}
      data-apuntada={(apuntada && !isDragged) || undefined}
      data-arrastrada={isDragged || undefined}
      onDragOver={(event) => {
        if (!draggedConceptIs(event.dataTransfer, SE_SUELTA)) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'move';
        if (!apuntada) onApuntar(true);
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        const isInside = relatedTarget instanceof Node && currentTarget.contains(relatedTarget);
        if (!isInside) onApuntar(false);
      }}
      onDrop={(event) => {
        event.preventDefault();
        onSoltar(event.dataTransfer);
      }}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it is only dragged. */}
      <header
        className={styles.header}
        data-arrastra="columna"
        draggable
        title={
          onRenombrar
            ? traducir('Arrastrá para reordenar · botón derecho para renombrar')
            : traducir('Arrastrá para reordenar la columna')
        }
        onDragStart={(event) => {
          setDraggedConcept(event.dataTransfer, { tipo: 'columna', id, titulo: label });
          event.dataTransfer.effectAllowed = 'move';
        }}
        onDragEnd={() => onApuntar(false)}
        onContextMenu={
          onRenombrar &&
          ((event) => {
            event.preventDefault();
            event.stopPropagation();
            onRenombrar(columna, { x: event.clientX, y: event.clientY });
          })
        }
      >
        <DragHandleIcon />
        {Icono && (
          <span className={styles.icon}>
            <Icono size={14} />
          </span>
        )}
        <h3 className={styles.label}>{label}</h3>
        {extra}
        <span className={styles.count}>{tasks.length}</span>
        <RowName value={label}>
          <MenuDeColumna
            onIzquierda={onMover(-1)}
            onDerecha={onMover(1)}
            onRenombrar={onRenombrar && ((at) => onRenombrar(columna, at))}
          />
        </RowName>
      </header>
      <CuerpoDeColumna ultima={place ?? (escribiendo && open.length)}>
        {isNear ? cards : []}
      </CuerpoDeColumna>
      {escribiendo && (
        <NuevaTareaEnColumna
          onSave={(title) => crearEnGrupo(title, nacimiento ?? escribiendo)}
          onClose={() => onEscribir(null)}
        />
      )}
      {nacimiento && !escribiendo && (
        <button type="button" className={styles.add} onClick={() => onEscribir(nacimiento)}>
          <Plus size={13} aria-hidden="true" />
          {traducir('Nueva tarea')}
        </button>
      )}
    </section>
  );
}

import { ChevronDown } from 'lucide-react';
import { type CSSProperties, type DragEvent, useState } from 'react';
import { isSameId } from '../../backend/madeHere';
import { traducir } from '../../i18n';
import { NuevaTareaInput } from '../../taskPieces/NuevaTareaInput';
import { draggedConceptInMemory, draggedConceptIs, getDraggedConcept } from '../../ui/drag';
import { SinTareas } from '../../ui/kit';
import { useTandas } from '../../ui/useTandas';
import { TaskRow } from '../rows/TaskRow';
import { useIdPedido, useTaskActions, useTasksData, useTaskViewState } from '../screen/contexts';
import { useWriting } from '../screen/writing';
import type { ColumnaDeVista, GruposDeVista } from './columns';
import styles from './ListaDeGrupos.module.css';

/** One section a group, with its tasks in rows. */
export function ListaDeGrupos({ columnas, ...grupos }: GruposDeVista) {
  const { filtros } = useTaskViewState();
  const total = columnas.reduce((sum, { tasks }) => sum + tasks.length, 0);
  const pedida = useIdPedido();
  const place =
    pedida === null
      ? -1
      : columnas.flatMap(({ tasks }) => tasks).findIndex(({ id }) => isSameId(id, pedida));
  const [limit, end] = useTandas(total, filtros.texto, place + 1);
  if (columnas.length === 0) return <SinTareas />;

  let room = limit;
  const sections = [];
  for (const columna of columnas) {
    sections.push(<Seccion key={columna.id} columna={columna} limite={room} {...grupos} />);
    room -= columna.tasks.length;
    if (room <= 0) break;
  }
  return (
    <div className={styles.list}>
      {sections}
      <div ref={end} style={{ height: Math.max(0, total - limit) * ROW_HEIGHT }} />
    </div>
  );
}

/** About as much as rows take that aren't drawn yet. */
const ROW_HEIGHT = 54;

interface SeccionProps extends Omit<GruposDeVista, 'columnas'> {
  columna: ColumnaDeVista;
  /** How many of its rows are drawn. */
  limite: number;
}

function Seccion({
  columna,
  limite,
  onSoltar,
  textoDeNueva,
  onAbrir,
  plegables = false,
}: SeccionProps) {
  const { buscar, repetidas } = useTasksData();
  const { crearEnGrupo } = useTaskActions();
  const { estaPlegada, plegar } = useTaskViewState();
  const [isOver, setOver] = useState(false);
  const { id, label, color, Icono, tasks, nacimiento, extra, avance, seAbre = true } = columna;
  const isFolded = estaPlegada(id);
  const source = `grupo:${id}`;
  /** It outlives what happens to the group meanwhile, such as one row more than are drawn. */
  const [writingIn, setWritingIn] = useState<typeof nacimiento>(null);
  useWriting('group', writingIn && id);
  const birth = tasks.length <= limite ? (nacimiento ?? writingIn) : writingIn;

  const accepts = (event: DragEvent) =>
    draggedConceptIs(event.dataTransfer, 'tarea') && draggedConceptInMemory()?.desde !== source;
  const onDrop = (event: DragEvent) => {
    setOver(false);
    if (!accepts(event)) return;
    event.preventDefault();
    const concept = getDraggedConcept(event.dataTransfer);
    const task = concept && buscar(concept.id);
    if (task) void onSoltar(task, groupOf(concept.desde), id);
  };
  const heading = (
    <>
      {Icono && <Icono size={14} />}
      <span className={styles.label}>{label}</span>
      {tasks.length > 0 && <span className={styles.count}>{tasks.length}</span>}
      {avance}
    </>
  );
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it is where tasks are dropped; their menus do the same.
    <section
      className={styles.section}
      style={{ '--group': color } as CSSProperties}
      data-suelta="tarea"
      data-over={isOver || undefined}
      onDragOver={(event) => {
        if (!accepts(event)) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'move';
        setOver(true);
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) {
          setOver(false);
        }
      }}
      onDrop={onDrop}
    >
      <header className={styles.header}>
        {plegables ? (
          <button
            type="button"
            className={styles.heading}
            aria-expanded={!isFolded}
            onClick={() => plegar(id, !isFolded)}
          >
            {heading}
            <ChevronDown size={14} aria-hidden="true" className={styles.chevron} />
          </button>
        ) : (
          <h3 className={styles.heading}>{heading}</h3>
        )}
        {extra}
        {onAbrir && seAbre && (
          <button type="button" className={styles.open} onClick={() => onAbrir(columna)}>
            {traducir('ver →')}
          </button>
        )}
      </header>
      {!isFolded && (
        <>
          {tasks.slice(0, limite).map((task) => (
            <TaskRow key={task.id} task={task} source={id} repetida={repetidas.has(task.id)} />
          ))}
          {plegables && tasks.length === 0 && (
            <p className={styles.none}>{traducir('Sin tareas en esta categoría')}</p>
          )}
          {birth && (
            <NuevaTareaInput
              variante="fila"
              placeholder={textoDeNueva(columna)}
              onCrear={(title) => crearEnGrupo(title, birth)}
              onEscribir={(isWriting) => setWritingIn(isWriting ? birth : null)}
            />
          )}
        </>
      )}
    </section>
  );
}

/** The group that a task was dragged out of, whether as a row or as a card. */
export const groupOf = (desde: string | number | null | undefined): string | null =>
  String(desde ?? '').match(/^(?:grupo|col):(.+)$/)?.[1] ?? null;

import { ChevronDown } from 'lucide-react';
import { type CSSProperties, type DragEvent, useState } from 'react';
import { traducir } from '../../i18n';
import { NuevaTareaInput } from '../../taskPieces/NuevaTareaInput';
import { draggedConceptInMemory, draggedConceptIs, getDraggedConcept } from '../../ui/drag';
import { SinTareas } from '../../ui/kit';
import { TaskRow } from '../rows/TaskRow';
import { useTaskActions, useTasksData } from '../screen/contexts';
import type { ColumnaDeVista, GruposDeVista } from './columns';
import styles from './ListaDeGrupos.module.css';

/** One section a group, with its tasks in rows. */
export function ListaDeGrupos({ columnas, ...grupos }: GruposDeVista) {
  if (columnas.length === 0) return <SinTareas />;
  return (
    <div className={styles.list}>
      {columnas.map((columna) => (
        <Seccion key={columna.id} columna={columna} {...grupos} />
      ))}
    </div>
  );
}

function Seccion({
  columna,
  onSoltar,
  textoDeNueva,
  onAbrir,
  plegables = false,
}: Omit<GruposDeVista, 'columnas'> & { columna: ColumnaDeVista }) {
  const { buscar } = useTasksData();
  const { crearEnGrupo } = useTaskActions();
  const [isFolded, setFolded] = useState(false);
  const [isOver, setOver] = useState(false);
  const { id, label, color, Icono, tasks, nacimiento, extra } = columna;
  const source = `grupo:${id}`;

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
            onClick={() => setFolded(!isFolded)}
          >
            {heading}
            <ChevronDown size={14} aria-hidden="true" className={styles.chevron} />
          </button>
        ) : (
          <h3 className={styles.heading}>{heading}</h3>
        )}
        {extra}
        {onAbrir && (
          <button type="button" className={styles.open} onClick={() => onAbrir(columna)}>
            {traducir('ver →')}
          </button>
        )}
      </header>
      {!isFolded && (
        <>
          {tasks.map((task) => (
            <TaskRow key={task.id} task={task} source={id} />
          ))}
          {plegables && tasks.length === 0 && (
            <p className={styles.none}>{traducir('Sin tareas en esta categoría')}</p>
          )}
          {nacimiento && (
            <NuevaTareaInput
              variante="fila"
              placeholder={textoDeNueva(columna)}
              onCrear={(title) => crearEnGrupo(title, nacimiento)}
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

import { useRef, useState } from 'react';
import { getDraggedConcept } from '../../ui/drag';
import type { GrupoDeNacimiento } from '../editing/useCreateActions';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import { useWriting } from '../screen/writing';
import type { GruposDeVista } from '../views/columns';
import { groupOf } from '../views/ListaDeGrupos';
import { AgregarColumnas } from './AgregarColumnas';
import { Columna } from './Columna';
import styles from './KanbanBoard.module.css';
import { MergeBanner } from './MergeBanner';
import { useSidewaysWheel } from './useSidewaysWheel';

/** The groups of a view side by side, between which tasks are dragged. */
export function KanbanBoard({ columnas, onSoltar, onRenombrar }: GruposDeVista) {
  const { vista, ordenar, moverColumna } = useTaskViewState();
  const { buscar } = useTasksData();
  const strip = useRef<HTMLDivElement>(null);
  useSidewaysWheel(strip);
  const [writingIn, setWritingIn] = useState<[columna: string, GrupoDeNacimiento] | null>(null);
  useWriting('group', writingIn?.[0] ?? null);
  const [over, setOver] = useState<string | null>(null);

  const ordered = ordenar(columnas);
  const ids = ordered.map(({ id }) => id);
  const drop = (transfer: DataTransfer, target: string) => {
    setOver(null);
    const concept = getDraggedConcept(transfer);
    if (concept?.tipo === 'columna') return moverColumna(ids, String(concept.id), target);
    const from = groupOf(concept?.desde);
    if (!concept || from === target) return;
    const task = buscar(concept.id);
    if (task) void onSoltar(task, from, target);
  };

  return (
    <div ref={strip} className={styles.strip}>
      <MergeBanner columna={ordered.find(({ id }) => id === over)} />
      {ordered.map((columna, index) => (
        <Columna
          key={columna.id}
          columna={columna}
          primera={index < PRIMERAS}
          porEstado={vista === 'status'}
          apuntada={over === columna.id}
          onApuntar={(isOver) =>
            setOver((current) => (isOver ? columna.id : current === columna.id ? null : current))
          }
          onSoltar={(transfer) => drop(transfer, columna.id)}
          onRenombrar={onRenombrar}
          onMover={(paso) => {
            const target = ids[index + paso];
            return target === undefined ? undefined : () => moverColumna(ids, columna.id, target);
          }}
          escribiendo={writingIn?.[0] === columna.id ? writingIn[1] : null}
          onEscribir={(group) => setWritingIn(group && [columna.id, group])}
        />
      ))}
      {vista !== 'urgency' && vista !== 'status' && <AgregarColumnas columnas={ids} />}
    </div>
  );
}

/** A screen hardly shows more at once. */
const PRIMERAS = 8;

import { useMemo } from 'react';
import type { Dimension } from '../../../records/board';
import { estaCerrada, type ScreenTask } from '../../../records/task';
import { SinTareas } from '../../../ui/kit';
import { useTasksData, useTasksHost } from '../../screen/contexts';
import type { GrupoDeVista } from '../entityGroups';
import { TarjetaDeGrupo } from './TarjetaDeGrupo';
import styles from './TarjetaDeGrupo.module.css';

interface TarjetasDeGruposProps {
  grupos: readonly GrupoDeVista[];
  dimension: Dimension;
  agrupar: (tasks: readonly ScreenTask[]) => GrupoDeVista[];
  /** How many projects belong to one. */
  subproyectosDe: (id: string) => number;
  onAbrir: (id: string) => void;
}

/** One card a group, with how far it is and what it is about. */
export function TarjetasDeGrupos({
  grupos,
  dimension,
  agrupar,
  subproyectosDe,
  onAbrir,
}: TarjetasDeGruposProps) {
  const { tareas, visibles } = useTasksData();
  const { alcance } = useTasksHost();
  const ocultas = useMemo(() => {
    const shown = new Set(visibles.map(({ id }) => id));
    const closed = tareas.filter(
      (task) => estaCerrada(task) && !shown.has(task.id) && (!alcance || alcance.pasaTarea(task)),
    );
    return new Map(agrupar(closed).map(({ id, tasks }) => [id, tasks.length]));
  }, [tareas, visibles, alcance, agrupar]);

  if (grupos.length === 0) return <SinTareas />;
  return (
    <div className={styles.cards}>
      {grupos.map((grupo) => (
        <TarjetaDeGrupo
          key={grupo.id}
          grupo={grupo}
          dimension={dimension}
          ocultas={ocultas.get(grupo.id) ?? 0}
          subproyectos={subproyectosDe(grupo.id)}
          onAbrir={() => onAbrir(grupo.id)}
        />
      ))}
    </div>
  );
}

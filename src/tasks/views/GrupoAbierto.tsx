import type { CSSProperties, ReactNode } from 'react';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import { SinTareas } from '../../ui/kit';
import { TaskRow } from '../rows/TaskRow';
import { useTasksData } from '../screen/contexts';
import styles from './EntityView.module.css';
import type { GrupoDeVista } from './entityGroups';

const VOLVER: Record<Dimension, string> = {
  persona: traducir('← Personas'),
  org: traducir('← Organizaciones'),
  proyecto: traducir('← Proyectos'),
  etiqueta: traducir('← Etiquetas'),
};

interface GrupoAbiertoProps {
  grupo: GrupoDeVista;
  dimension: Dimension;
  onVolver: () => void;
  extra?: ReactNode;
  /** In place of one row after the other. */
  children?: ReactNode;
}

/** The tasks of one group alone. */
export function GrupoAbierto({ grupo, dimension, onVolver, extra, children }: GrupoAbiertoProps) {
  const { id, name, tasks } = grupo;
  const { entidades, repetidas } = useTasksData();
  const known = entidades.find((entity) => String(entity.id) === id)?.canonical_name;
  const Icono = ICONOS_DE_TIPO[TIPO_DE_DIMENSION[dimension]];
  return (
    <section className={styles.group}>
      <header className={styles.header}>
        <button type="button" className={styles.back} onClick={onVolver}>
          {VOLVER[dimension]}
        </button>
        <Icono size={14} aria-hidden="true" />
        <h2>{name || known || id}</h2>
        <span className={styles.count} style={{ '--group': 'var(--blue)' } as CSSProperties}>
          {tasks.length}
        </span>
        {extra}
      </header>
      {tasks.length === 0 && <SinTareas />}
      {children ??
        tasks.map((task) => (
          <TaskRow key={task.id} task={task} source={id} repetida={repetidas.has(task.id)} />
        ))}
    </section>
  );
}

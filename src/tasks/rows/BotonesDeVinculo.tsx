import { Plus } from 'lucide-react';
import type { CSSProperties } from 'react';
import { entityTypeColors } from '../../entities/colours';
import type { ScreenTask } from '../../records/task';
import { VINCULOS } from '../../taskPieces/vinculos';
import { useTaskActions, useTaskOverlays } from '../screen/contexts';
import styles from './TaskRow.module.css';

/** Links a task to somebody or something more. They show while the row is pointed at. */
export function BotonesDeVinculo({ task }: { task: ScreenTask }) {
  const { elegirEntidad } = useTaskOverlays();
  if (!useTaskActions().puedeVincular) return null;
  return (
    <span className={styles.links}>
      {VINCULOS.map(({ tipo, label, agregar }) => (
        <button
          key={tipo}
          type="button"
          className={styles.link}
          aria-label={`${agregar}: ${task.title}`}
          style={{ '--kind': entityTypeColors[tipo] } as CSSProperties}
          onClick={(event) => {
            event.stopPropagation();
            const { currentTarget: boton } = event;
            elegirEntidad(task, tipo, boton.getBoundingClientRect(), boton);
          }}
        >
          <Plus size={10} aria-hidden="true" />
          {label}
        </button>
      ))}
    </span>
  );
}

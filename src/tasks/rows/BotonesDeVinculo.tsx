import { Plus } from 'lucide-react';
import type { CSSProperties } from 'react';
import { entityTypeColors } from '../../entities/colours';
import type { TipoDeSelector } from '../../entities/picker/kinds';
import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { useTaskActions, useTaskOverlays } from '../screen/contexts';
import styles from './TaskRow.module.css';

const VINCULOS: readonly { tipo: TipoDeSelector; label: string }[] = [
  { tipo: 'person', label: traducir('persona') },
  { tipo: 'organization', label: traducir('organización') },
  { tipo: 'project', label: traducir('proyecto') },
  { tipo: 'entity', label: traducir('etiqueta') },
];

/** Links a task to somebody or something more. They show while the row is pointed at. */
export function BotonesDeVinculo({ task }: { task: ScreenTask }) {
  const { elegirEntidad } = useTaskOverlays();
  if (!useTaskActions().puedeVincular) return null;
  return (
    <span className={styles.links}>
      {VINCULOS.map(({ tipo, label }) => (
        <button
          key={tipo}
          type="button"
          className={styles.link}
          style={{ '--kind': entityTypeColors[tipo] } as CSSProperties}
          onClick={(event) => {
            event.stopPropagation();
            elegirEntidad(task, tipo, event.currentTarget.getBoundingClientRect());
          }}
        >
          <Plus size={10} aria-hidden="true" />
          {label}
        </button>
      ))}
    </span>
  );
}

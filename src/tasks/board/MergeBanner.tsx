import type { CSSProperties } from 'react';
import { traducir } from '../../i18n';
import { draggedConceptInMemory } from '../../ui/drag';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import type { ColumnaDeVista } from '../views/columns';
import styles from './KanbanBoard.module.css';

/** Names the column over which a task is held: its header may be out of sight. */
export function MergeBanner({ columna }: { columna: ColumnaDeVista | undefined }) {
  if (!columna || draggedConceptInMemory()?.tipo === 'columna') return null;
  const { label, color, Icono } = columna;
  return (
    <Portal>
      <div
        className={styles.target}
        style={{ '--group': color, zIndex: LAYERS.mergeBanner } as CSSProperties}
      >
        {Icono && (
          <span className={styles.icon}>
            <Icono size={14} />
          </span>
        )}
        {traducir('Se agrega a')} <strong>{label}</strong>
      </div>
    </Portal>
  );
}

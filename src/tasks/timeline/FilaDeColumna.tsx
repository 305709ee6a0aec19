import { ChevronRight, Pin, PinOff, Plus } from 'lucide-react';
import { traducir } from '../../i18n';
import { esGrupoVacio } from '../model/vocabulary';
import type { ColumnaDeVista, GruposDeVista } from '../views/columns';
import { BarrasDeResumen } from './BarrasDeResumen';
import styles from './lines.module.css';
import { conColor } from './look';
import { marcaDeLugar } from './places';
import { type FilaDeTimeline, TODO } from './rows';

export interface AccionesDeColumna {
  plegadas: readonly string[];
  alPlegar: (colId: string) => void;
  /** The only column that is shown. */
  fijada: string | null;
  alFijar: (colId: string | null) => void;
  alEscribirNueva: (colId: string) => void;
  /** With an empty title for none. */
  alCrear: (col: ColumnaDeVista, title: string) => void;
  onRenombrar: GruposDeVista['onRenombrar'];
}

interface FilaDeColumnaProps extends AccionesDeColumna {
  y: number;
  fila: FilaDeTimeline;
  /** What is being dragged would be dropped here. */
  apuntada: boolean;
}

/** The header of a band of rows: what it is, how much is in it, and from when to when. */
export function FilaDeColumna({
  y,
  fila,
  apuntada,
  plegadas,
  alPlegar,
  fijada,
  alFijar,
  alEscribirNueva,
  onRenombrar,
}: FilaDeColumnaProps) {
  const { col, sinFecha } = fila;
  const { id, label, color, Icono, tasks, nacimiento } = col;
  const isOpen = !plegadas.includes(id);
  const isPinned = fijada !== null;
  return (
    <div
      className={styles.line}
      data-apuntada={apuntada || undefined}
      style={conColor(color, { top: y })}
      {...marcaDeLugar('col', { colId: id, grupoId: TODO })}
    >
      <div className={styles.names}>
        <button
          type="button"
          className={styles.fold}
          aria-expanded={isOpen}
          aria-label={label}
          title={isOpen ? traducir('Cerrar') : traducir('Abrir')}
          onClick={() => alPlegar(id)}
        />
        <ChevronRight size={13} className={styles.chevron} data-abierta={isOpen || undefined} />
        {Icono && (
          <span className={styles.icon}>
            <Icono size={13} />
          </span>
        )}
        {onRenombrar && !esGrupoVacio(id) ? (
          <button
            type="button"
            className={styles.label}
            title={traducir('Renombrar')}
            onClick={({ clientX: x, clientY }) => onRenombrar(col, { x, y: clientY })}
          >
            {label}
          </button>
        ) : (
          <span className={styles.label}>{label}</span>
        )}
        <span className={styles.count}>{tasks.length}</span>
        {sinFecha > 0 && (
          <span
            className={styles.undated}
            title={traducir('Sin fecha: tienen fila, pero el carril vacío')}
          >
            +{sinFecha}
          </span>
        )}
        <span className={styles.tools}>
          {nacimiento && (
            <button
              type="button"
              title={traducir('Agregar una tarea acá')}
              aria-label={traducir('Agregar una tarea acá')}
              onClick={() => alEscribirNueva(id)}
            >
              <Plus size={13} aria-hidden="true" />
            </button>
          )}
          <button
            type="button"
            aria-pressed={isPinned}
            title={isPinned ? traducir('Volver a ver todo') : traducir('Ver sólo esto')}
            aria-label={isPinned ? traducir('Volver a ver todo') : traducir('Ver sólo esto')}
            onClick={() => alFijar(isPinned ? null : id)}
          >
            {isPinned ? (
              <PinOff size={12} aria-hidden="true" />
            ) : (
              <Pin size={12} aria-hidden="true" />
            )}
          </button>
        </span>
      </div>
      <div className={styles.lane}>
        <BarrasDeResumen {...fila} />
      </div>
    </div>
  );
}

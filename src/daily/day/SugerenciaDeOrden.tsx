import { Check, Sparkles, Undo2, X } from 'lucide-react';
import { traducir } from '../../i18n';
import { Spinner } from '../../ui/Spinner';
import type { Orden } from './extensions';
import styles from './SugerenciaDeOrden.module.css';

/** Offers to put a note in order by topic, says how that goes, and takes it back. */
export function SugerenciaDeOrden({ orden }: { orden: Orden }) {
  const { sugerencia } = orden;
  if (!sugerencia) return null;
  const { date, estado, destacada, reciente } = sugerencia;
  if (estado === 'ordenando') {
    return (
      <span role="status" className={styles.pill}>
        <Spinner size="xs" color="current" />
        {traducir('Ordenando…')}
      </span>
    );
  }
  if (estado === 'hecho' && reciente) {
    return (
      <span role="status" className={styles.pill} data-hecho="">
        <Check size={12} aria-hidden="true" />
        {traducir('Ordenado')}
      </span>
    );
  }
  if (estado === 'hecho') {
    return (
      <button
        type="button"
        className={styles.pill}
        title={traducir('Deshacer: vuelve la nota a como estaba antes de ordenarla')}
        onClick={orden.deshacerOrden}
      >
        <Undo2 size={12} aria-hidden="true" />
        {traducir('Deshacer el orden')}
      </button>
    );
  }
  return (
    <span className={styles.offer} data-destacada={destacada || undefined}>
      <button
        type="button"
        className={styles.pill}
        title={traducir('Agrupa lo escrito por tema: qué pasó, qué se decidió y qué hay que hacer')}
        onClick={() => orden.ordenarNota(date)}
      >
        <Sparkles size={12} aria-hidden="true" />
        {traducir('Ordenar por tema')}
      </button>
      <button
        type="button"
        className={styles.dismiss}
        title={traducir('No sugerir hoy')}
        aria-label={traducir('No sugerir hoy')}
        onClick={() => orden.descartarOrden(date)}
      >
        <X size={11} aria-hidden="true" />
      </button>
    </span>
  );
}

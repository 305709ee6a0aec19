import { CornerDownLeft, Ellipsis } from 'lucide-react';
import { memo } from 'react';
import { traducir } from '../../i18n';
import { HighlightMatch } from '../../ui/HighlightMatch';
import styles from './FilaDeResultado.module.css';
import { type FilaDePaleta, rotuloDeFila } from './filas';
import { iconoDeFila } from './iconos';

interface FilaDeResultadoProps {
  id: string;
  fila: FilaDePaleta;
  /** What was searched for. */
  q: string;
  elegida: boolean;
}

/** One row. The list hears what is done with it, so that a row is drawn again only when it changes. */
export const FilaDeResultado = memo(({ id, fila, q, elegida }: FilaDeResultadoProps) => {
  const { kind, icono, subtitle, destino } = fila;
  const Icono = iconoDeFila(icono);
  const buscado = kind === 'create' || kind === 'vertodas' ? '' : q;
  return (
    <div
      id={id}
      role="option"
      aria-selected={elegida}
      tabIndex={-1}
      className={styles.row}
      data-kind={kind}
    >
      <span className={styles.tile} aria-hidden="true">
        <Icono size={15} />
      </span>
      <span className={styles.texts}>
        <span className={styles.title}>
          <HighlightMatch text={rotuloDeFila(fila)} query={buscado} className={styles.match} />
        </span>
        {subtitle && (
          <span className={styles.subtitle}>
            <HighlightMatch text={subtitle} query={buscado} className={styles.match} />
          </span>
        )}
      </span>
      {destino && <span className={styles.where}>{destino}</span>}
      {kind === 'task' && (
        <button
          type="button"
          tabIndex={-1}
          title={traducir('Opciones de la tarea')}
          aria-label={traducir('Opciones de la tarea')}
          className={styles.options}
        >
          <Ellipsis size={15} aria-hidden="true" />
        </button>
      )}
      <CornerDownLeft size={14} aria-hidden="true" className={styles.enter} />
    </div>
  );
});

import { CornerDownLeft, Ellipsis } from 'lucide-react';
import type { MouseEvent } from 'react';
import { traducir } from '../../i18n';
import type { Ancla } from '../../ui/kit';
import styles from './FilaDeResultado.module.css';
import { type FilaDePaleta, rotuloDeFila } from './filas';
import { iconoDeFila } from './iconos';
import { Resaltado } from './Resaltado';

interface FilaDeResultadoProps {
  id: string;
  fila: FilaDePaleta;
  q: string;
  elegida: boolean;
  onSenalar: (event: MouseEvent) => void;
  onElegir: () => void;
  /** Only for tasks. */
  onMenu?: ((ancla: Ancla) => void) | undefined;
}

export function FilaDeResultado({
  id,
  fila,
  q,
  elegida,
  onSenalar,
  onElegir,
  onMenu,
}: FilaDeResultadoProps) {
  const { kind, icono, subtitle, destino } = fila;
  const Icono = iconoDeFila(icono);
  const buscado = kind === 'create' || kind === 'vertodas' ? '' : q;

  const openMenuHere = (event: MouseEvent) => {
    if (!onMenu) return;
    event.preventDefault();
    event.stopPropagation();
    onMenu({ x: event.clientX, y: event.clientY });
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keys are those of the field above.
    <div
      id={id}
      role="option"
      aria-selected={elegida}
      tabIndex={-1}
      className={styles.row}
      data-kind={kind}
      onMouseMove={onSenalar}
      onClick={onElegir}
      onContextMenu={openMenuHere}
    >
      <span className={styles.tile} aria-hidden="true">
        <Icono size={15} />
      </span>
      <span className={styles.texts}>
        <span className={styles.title}>
          <Resaltado texto={rotuloDeFila(fila)} q={buscado} />
        </span>
        {subtitle && (
          <span className={styles.subtitle}>
            <Resaltado texto={subtitle} q={buscado} />
          </span>
        )}
      </span>
      {destino && <span className={styles.where}>{destino}</span>}
      {onMenu && (
        <button
          type="button"
          tabIndex={-1}
          title={traducir('Opciones de la tarea')}
          aria-label={traducir('Opciones de la tarea')}
          className={styles.options}
          onClick={(event) => {
            event.stopPropagation();
            onMenu(event.currentTarget.getBoundingClientRect());
          }}
        >
          <Ellipsis size={15} aria-hidden="true" />
        </button>
      )}
      {elegida && <CornerDownLeft size={14} aria-hidden="true" className={styles.enter} />}
    </div>
  );
}

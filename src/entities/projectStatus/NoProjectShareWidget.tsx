import { AudioLines } from 'lucide-react';
import { traducir } from '../../i18n';
import type { TiempoSinProyecto } from '../../records/projectPanel';
import { etiquetaDeVencimiento } from '../../taskPieces/dates';
import styles from './widgets.module.css';

interface NoProjectShareWidgetProps {
  de: Omit<TiempoSinProyecto, 'parte'> | null | undefined;
  /** Its share of the month, in percent. */
  parte: number;
  hoy: string;
  /** The time is that of several people. */
  deVarios?: boolean;
  puedeAsignar: boolean;
  onAbrirRecap: (recap: { meeting_id: number | string }) => void;
}

/** What of the month belongs to no project, and the meetings that could. */
export function NoProjectShareWidget(props: NoProjectShareWidgetProps) {
  const { de, parte, hoy, deVarios = false, puedeAsignar, onAbrirRecap } = props;
  const { reuniones = 0, renglones = 0, tareas = 0, ultimas_reuniones = [] } = de ?? {};
  const parts = [
    reuniones === 1 && traducir('1 reunión'),
    reuniones > 1 && traducir('{{n}} reuniones', { n: reuniones }),
    renglones === 1 && traducir('1 renglón del Diario'),
    renglones > 1 && traducir('{{n}} renglones del Diario', { n: renglones }),
    tareas === 1 && traducir('1 tarea'),
    tareas > 1 && traducir('{{n}} tareas', { n: tareas }),
  ].filter(Boolean);
  if (parts.length === 0) return null;
  return (
    <div className={styles.share}>
      <p>
        <b className={styles.percent}>
          {deVarios
            ? traducir('{{n}}% del mes de todo el equipo fue sin proyecto', { n: parte })
            : traducir('{{n}}% de tu mes fue sin proyecto', { n: parte })}
        </b>
        {`: ${parts.join(' · ')}.`}
      </p>
      {ultimas_reuniones.length > 0 && (
        <>
          <p>
            {puedeAsignar
              ? traducir('Para que cuenten en un proyecto, abrí la reunión y asignalo:')
              : traducir('Las últimas reuniones sin proyecto:')}
          </p>
          <p className={styles.recaps}>
            {ultimas_reuniones.map(({ id, fecha, nombre }) => (
              <button
                key={id}
                type="button"
                className={styles.recap}
                title={traducir('Abrir el recap')}
                onClick={() => onAbrirRecap({ meeting_id: id })}
              >
                <AudioLines size={12} aria-hidden="true" />
                <span>{`${etiquetaDeVencimiento(fecha, hoy)} · ${nombre}`}</span>
              </button>
            ))}
          </p>
        </>
      )}
    </div>
  );
}

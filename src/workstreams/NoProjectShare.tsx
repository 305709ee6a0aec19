import { AudioLines } from 'lucide-react';
import { escribirFecha, traducir } from '../i18n';
import type { TiempoSinProyecto } from '../records/projectPanel';
import styles from './Workstreams.module.css';

interface NoProjectShareProps {
  rest: TiempoSinProyecto;
  today: string;
  /** The time is that of several people. */
  isOfMany: boolean;
  onNavigateToRecap: (id: number | string) => void;
}

/** What of the month belongs to no project, and the meetings that could. */
export function NoProjectShare({ rest, today, isOfMany, onNavigateToRecap }: NoProjectShareProps) {
  const { reuniones, renglones, tareas } = rest;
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
          {isOfMany
            ? traducir('{{n}}% del mes de todo el equipo fue sin proyecto', { n: rest.parte })
            : traducir('{{n}}% de tu mes fue sin proyecto', { n: rest.parte })}
        </b>
        {`: ${parts.join(' · ')}.`}
      </p>
      {rest.ultimas_reuniones.length > 0 && (
        <>
          <p>{traducir('Para que cuenten en un proyecto, abrí la reunión y asignalo:')}</p>
          <p className={styles.recaps}>
            {rest.ultimas_reuniones.map(({ id, fecha, nombre }) => (
              <button
                key={id}
                type="button"
                className={styles.recap}
                title={traducir('Abrir el recap')}
                onClick={() => onNavigateToRecap(id)}
              >
                <AudioLines size={12} aria-hidden="true" />
                {fecha === today
                  ? traducir('Hoy')
                  : escribirFecha(fecha, { day: 'numeric', month: 'short' })}
                {` · ${nombre}`}
              </button>
            ))}
          </p>
        </>
      )}
    </div>
  );
}

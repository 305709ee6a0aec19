import type { PointerEvent } from 'react';
import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { MENSAJES_SOLO_LECTURA, textoSoloLectura } from '../../taskPieces/readOnly';
import { useTaskOverlays } from '../screen/contexts';
import { xDeFecha } from './axis';
import styles from './bars.module.css';
import { useTimeline } from './context';
import type { ArrastreDeTimeline, ModoDeArrastre } from './drag';
import { type EstadoEnTimeline, estaTrabada } from './look';
import { diasDe, type TaskSpan, textoDeDias, textoDeTramo } from './spans';
import type { EstelaDeTarea } from './trail';

interface BarraProps {
  task: ScreenTask;
  tramo: TaskSpan;
  estado: EstadoEnTimeline;
  estela: EstelaDeTarea;
  arrastre: ArrastreDeTimeline | null;
  alAgarrar: (event: PointerEvent, modo: ModoDeArrastre) => void;
}

/** The days of a task, or a diamond on its due date. */
export function Barra({ task, tramo, estado, estela, arrastre, alAgarrar }: BarraProps) {
  const { eje, minimo, hoy } = useTimeline();
  const { abrirMenu } = useTaskOverlays();
  const isFixed = estaTrabada(task);
  const title = textoDeBarra(task, tramo, estela);
  return (
    <button
      type="button"
      // The title leads to the same menu.
      tabIndex={-1}
      className={styles.bar}
      style={estiloDeTramo(tramo, eje, minimo)}
      data-punto={tramo.punto || undefined}
      data-estado={estado}
      data-trabada={isFixed || undefined}
      data-arrastrada={arrastre?.eje === 'x' || undefined}
      title={title}
      aria-label={title}
      onPointerDown={(event) => alAgarrar(event, 'mover')}
      onClick={({ currentTarget }) => abrirMenu(task, currentTarget.getBoundingClientRect())}
    >
      <i className={styles.shape}>
        {estado === 'wip' && !tramo.punto && (
          <i className={styles.progress} style={{ width: `${100 * parteAndada(tramo, hoy)}%` }} />
        )}
      </i>
      {!isFixed && (
        <>
          <i className={styles.end} onPointerDown={(event) => alAgarrar(event, 'izq')} />
          <i
            className={styles.end}
            data-lado="der"
            onPointerDown={(event) => alAgarrar(event, 'der')}
          />
        </>
      )}
    </button>
  );
}

/** What is being drawn on an empty lane. */
export function BarraNueva({ tramo }: { tramo: TaskSpan }) {
  const { eje, minimo } = useTimeline();
  return (
    <span
      className={styles.bar}
      style={estiloDeTramo(tramo, eje, minimo)}
      data-punto={tramo.punto || undefined}
      data-nueva=""
    >
      <i className={styles.shape} />
    </span>
  );
}

const ANCHO_DE_PUNTO = 26;

function estiloDeTramo(tramo: TaskSpan, eje: Parameters<typeof xDeFecha>[1], minimo: number) {
  const left = xDeFecha(tramo.desde, eje);
  if (tramo.punto) return { left: left + (eje.px - ANCHO_DE_PUNTO) / 2, width: ANCHO_DE_PUNTO };
  return { left, width: Math.max(diasDe(tramo) * eje.px, minimo) };
}

/** Today is part of what has passed. */
function parteAndada({ desde, hasta }: TaskSpan, hoy: string): number {
  if (hoy < desde) return 0;
  return hoy >= hasta ? 1 : diasDe({ desde, hasta: hoy }) / diasDe({ desde, hasta });
}

function textoDeBarra(task: ScreenTask, tramo: TaskSpan, { antes, despues }: EstelaDeTarea) {
  const waited = antes && { t: textoDeDias(antes.dias) };
  return [
    task.title,
    textoDeTramo(tramo),
    waited &&
      (antes.motivo === 'curso'
        ? traducir('en curso hace {{t}}', waited)
        : traducir('esperando hace {{t}}', waited)),
    despues && traducir('atrasada {{t}}', { t: textoDeDias(despues.dias) }),
    estaTrabada(task) && (textoSoloLectura(task) ?? MENSAJES_SOLO_LECTURA.otro),
  ]
    .filter(Boolean)
    .join(' · ');
}

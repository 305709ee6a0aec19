import type { PointerEvent } from 'react';
import { getCssZoom } from '../../platform/detect';
import { fechaDeX } from './axis';
import { Barra, BarraNueva } from './Barra';
import { useTimeline } from './context';
import { Estela } from './Estela';
import type { FilaDeTareaProps } from './lines';
import styles from './lines.module.css';
import { type EstadoEnTimeline, estaTrabada } from './look';
import { puntoEn } from './spans';
import { estelaDeTarea } from './trail';

interface CarrilDeTareaProps extends FilaDeTareaProps {
  estado: EstadoEnTimeline;
}

/** The lane of a task, with its bar; on an empty one a bar can be drawn. */
export function CarrilDeTarea({
  item: { task, tramo: stored },
  colId,
  grupoId,
  arrastre,
  estado,
}: CarrilDeTareaProps) {
  const { eje, hoy, agarrar } = useTimeline();
  const isNew = arrastre?.modo === 'nuevo';
  const tramo = arrastre?.eje === 'x' && !isNew ? arrastre.tramo : stored;
  const trail = tramo && estelaDeTarea(task, tramo, { hoy, estado });
  const isEmpty = !stored && !estaTrabada(task);
  const desde = { colId, grupoId };

  const onPointerDown = (event: PointerEvent) => {
    const { left } = event.currentTarget.getBoundingClientRect();
    const x = (event.clientX - left) / getCssZoom();
    const base = puntoEn(fechaDeX(x - eje.px / 2, eje));
    agarrar(event, { task, modo: 'nuevo', base, desde });
  };
  return (
    <div
      className={styles.lane}
      data-vacio={isEmpty || undefined}
      onPointerDown={isEmpty ? onPointerDown : undefined}
    >
      {tramo && trail && (
        <>
          <Estela tramo={tramo} estela={trail} />
          <Barra
            task={task}
            tramo={tramo}
            estado={estado}
            arrastre={arrastre}
            estela={trail}
            alAgarrar={(event, modo) => agarrar(event, { task, modo, base: stored, desde })}
          />
        </>
      )}
      {isNew && arrastre.tramo && <BarraNueva tramo={arrastre.tramo} />}
    </div>
  );
}

import type { RefObject } from 'react';
import { traducir } from '../../i18n';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import styles from './AvisoDeArrastre.module.css';
import type { ArrastreDeTimeline } from './drag';
import { textoDeTramo } from './spans';

interface AvisoDeArrastreProps {
  arrastre: ArrastreDeTimeline | null;
  /** Goes with the pointer. */
  etiqueta: RefObject<HTMLDivElement | null>;
}

/** What letting go would do. */
export function AvisoDeArrastre({ arrastre, etiqueta }: AvisoDeArrastreProps) {
  if (!arrastre?.eje || arrastre.soltado) return null;
  const { eje, tramo, destino, task } = arrastre;
  const row = destino ? traducir('Soltá para moverla acá') : traducir('Arrastrala sobre otra fila');
  return (
    <>
      <output className={styles.hint} style={{ zIndex: LAYERS.dragLabel }}>
        <b>{eje === 'x' ? tramo && textoDeTramo(tramo) : row}</b>
        <span>· {traducir('Escape cancela')}</span>
      </output>
      {eje === 'y' && (
        <Portal>
          <div
            ref={etiqueta}
            className={styles.label}
            style={{ zIndex: LAYERS.dragLabel }}
            data-sobre={destino ? '' : undefined}
          >
            {task.title}
          </div>
        </Portal>
      )}
    </>
  );
}

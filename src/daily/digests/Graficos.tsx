import type { CSSProperties } from 'react';
import { enOrden } from '../../items/reading/enOrden';
import type { Grafico } from '../../records/report';
import styles from './Graficos.module.css';

/** The figures that came with a digest. */
export const Graficos = ({ graficos }: { graficos: readonly Grafico[] }) =>
  enOrden(graficos, ({ tipo, titulo, datos }) => {
    const most = Math.max(1, ...datos.map(({ valor }) => valor));
    return (
      <figure className={styles.chart}>
        {titulo && <figcaption>{titulo}</figcaption>}
        <dl className={tipo === 'kpis' ? styles.figures : styles.bars}>
          {enOrden(datos, ({ nombre, valor }) => (
            <div style={{ '--share': valor / most } as CSSProperties}>
              <dt>{nombre}</dt>
              <dd>{valor}</dd>
            </div>
          ))}
        </dl>
      </figure>
    );
  });

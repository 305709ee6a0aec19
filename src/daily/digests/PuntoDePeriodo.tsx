import type { TipoDeDigest } from '../../records/digest';
import type { Icono } from '../../ui/kit';
import styles from './DigestsView.module.css';
import { DIGEST_PERIODS } from './periods';

/** A dot in the colour of each period, to stand where an icon does. */
export const PUNTOS = Object.fromEntries(
  DIGEST_PERIODS.map(({ id, color }): [TipoDeDigest, Icono] => [
    id,
    () => <span aria-hidden="true" className={styles.dot} style={{ background: color }} />,
  ]),
) as Record<TipoDeDigest, Icono>;

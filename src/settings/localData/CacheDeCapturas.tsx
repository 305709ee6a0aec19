import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import settings from '../Settings.module.css';
import styles from './CacheDeCapturas.module.css';
import type { useCacheDeCapturas } from './useCacheDeCapturas';

const MB = 1024 * 1024;
const ALMOST_FULL = 85;

type CacheDeCapturasProps = Pick<ReturnType<typeof useCacheDeCapturas>, 'uso' | 'vaciar'>;

/** The screenshots of recordings that this device keeps, and the button that forgets them. */
export function CacheDeCapturas({ uso, vaciar }: CacheDeCapturasProps) {
  const { bytes, count, maxBytes } = uso;
  const percent = maxBytes ? Math.min(100, (bytes / maxBytes) * 100) : 0;
  const size = bytes < MB ? `${Math.round(bytes / 1024)} KB` : `${(bytes / MB).toFixed(1)} MB`;
  const shots = count === 1 ? traducir('1 captura') : traducir('{{n}} capturas', { n: count });
  return (
    <section className={settings.card}>
      <h3>{traducir('Cache de screenshots')}</h3>
      <p>
        {traducir(
          'Las capturas de la comprensión de pantalla se guardan localmente para verlas junto al texto. Se limpian solas: más de 7 días, o cuando el total supera 500 MB (se borran las más viejas).',
        )}
      </p>
      <div className={styles.figures}>
        <span>{`${size} · ${shots}`}</span>
        <span>{traducir('de {{max}} MB', { max: Math.round(maxBytes / MB) })}</span>
      </div>
      <div className={styles.bar} aria-hidden="true">
        <div
          className={classes(percent >= ALMOST_FULL && styles.almostFull)}
          style={{ width: `${percent}%` }}
        />
      </div>
      <Button size="sm" disabled={count === 0} onClick={() => void vaciar()}>
        {traducir('Vaciar')}
      </Button>
    </section>
  );
}

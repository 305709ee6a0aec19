import { traducir } from '../../i18n';
import { claseDeArchivo } from './fileTypes';
import styles from './Storage.module.css';
import { formatearTamano, type resumenDelUso } from './usage';

export function PorTipo({ types }: Pick<ReturnType<typeof resumenDelUso>, 'types'>) {
  return (
    <section>
      <h3>{traducir('Por tipo')}</h3>
      <div className={styles.bar} aria-hidden="true">
        {types.map(({ type, bytes }) => (
          <span key={type} style={{ flexGrow: bytes, background: claseDeArchivo(type).colour }} />
        ))}
      </div>
      <ul className={styles.list}>
        {types.map(({ type, bytes, count }) => {
          const { label, colour } = claseDeArchivo(type);
          return (
            <li key={type}>
              <i style={{ background: colour }} />
              <span className={styles.name}>{label}</span>
              <span className={styles.size}>{formatearTamano(bytes)}</span>
              <span className={styles.count}>
                {count === 1 ? traducir('1 archivo') : traducir('{{n}} archivos', { n: count })}
              </span>
            </li>
          );
        })}
      </ul>
    </section>
  );
}

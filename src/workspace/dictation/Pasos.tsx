import { escribirFecha } from '../../i18n';
import type { PasoDelPlan, PasoHecho } from '../../records/assistant';
import { iconoDeFila } from '../palette';
import styles from './DictadoDeLaBarra.module.css';

const ICONOS = { tarea: 'task', renglon: 'note', documento: 'doc' } as const;

/** What would be made, whole: nobody agrees to what they can't read. */
export const PasosDelPlan = ({ plan }: { plan: readonly PasoDelPlan[] }) => (
  <ol className={styles.steps}>
    {plan.map((paso, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes, and may hold the same twice.
      <li key={index} className={styles.step}>
        <Paso {...paso} />
      </li>
    ))}
  </ol>
);

interface PasosHechosProps {
  pasos: readonly PasoHecho[];
  onAbrir: (paso: PasoHecho) => void;
}

/** Each leads to what came of it. */
export const PasosHechos = ({ pasos, onAbrir }: PasosHechosProps) => (
  <ol className={styles.steps}>
    {pasos.map((paso, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes, and may hold the same twice.
      <li key={index}>
        {paso.error ? (
          <div className={styles.step} data-error="">
            <Paso {...paso} detalle={paso.error} />
          </div>
        ) : (
          <button type="button" className={styles.step} onClick={() => onAbrir(paso)}>
            <Paso {...paso} />
          </button>
        )}
      </li>
    ))}
  </ol>
);

function Paso({ tipo, texto, detalle, fecha, hora, entidad }: PasoDelPlan) {
  const Icono = iconoDeFila(ICONOS[tipo]);
  const day = fecha && escribirFecha(fecha, { weekday: 'short', day: 'numeric', month: 'short' });
  return (
    <>
      <Icono size={16} aria-hidden="true" />
      <span>
        {texto}
        {detalle && <small>{detalle}</small>}
      </span>
      <small>{[entidad, day, day && hora].filter(Boolean).join(' · ')}</small>
    </>
  );
}

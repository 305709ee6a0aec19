import { addDays } from '../../records/days';
import { xDeFecha } from './axis';
import styles from './bars.module.css';
import { useTimeline } from './context';
import type { TaskSpan } from './spans';
import type { EstelaDeTarea } from './trail';

interface EstelaProps {
  tramo: TaskSpan;
  estela: EstelaDeTarea;
}

/** How long it has waited, what is left of its time, and how late it is: behind the bar. */
export function Estela({ tramo, estela: { antes, plazo, despues } }: EstelaProps) {
  const { eje, hoy } = useTimeline();
  const { px } = eje;
  const left = xDeFecha(tramo.desde, eje);
  const bar = tramo.punto
    ? { start: left + px / 2, end: left + px / 2 }
    : { start: left, end: xDeFecha(tramo.hasta, eje) + px };
  const now = xDeFecha(hoy, eje) + px;
  const reaches = antes?.hasta === addDays(tramo.desde, -1);
  return (
    <>
      {antes && (
        <Marca
          tipo="antes"
          from={Math.max(0, xDeFecha(antes.desde, eje))}
          to={reaches ? bar.start : xDeFecha(antes.hasta, eje) + px}
          // The longer it has been waiting, the paler.
          alpha={0.7 - 0.45 * Math.min(antes.dias / 90, 1)}
        />
      )}
      {plazo && <Marca tipo="plazo" from={now} to={bar.start} />}
      {despues && <Marca tipo="despues" from={bar.end} to={now} />}
    </>
  );
}

interface MarcaProps {
  tipo: keyof EstelaDeTarea;
  from: number;
  to: number;
  alpha?: number;
}

const Marca = ({ tipo, from, to, alpha = 1 }: MarcaProps) =>
  to - from > 1 && (
    <i
      className={styles.trail}
      data-marca={tipo}
      style={{ left: from, width: to - from, opacity: alpha }}
    />
  );

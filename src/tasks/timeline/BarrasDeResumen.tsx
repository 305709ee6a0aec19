import { xDeFecha } from './axis';
import { useTimeline } from './context';
import styles from './lines.module.css';
import { diasDe, sonIguales, type TaskSpan } from './spans';

interface BarrasDeResumenProps {
  tramo: TaskSpan | null;
  /** Also over closed work that isn't listed. */
  tramoTotal: TaskSpan | null;
}

/** From when to when there is something in the rows below. */
export const BarrasDeResumen = ({ tramo, tramoTotal }: BarrasDeResumenProps) => (
  <>
    {tramoTotal && !sonIguales(tramo, tramoTotal) && <Barra tramo={tramoTotal} ancha />}
    {tramo && <Barra tramo={tramo} />}
  </>
);

function Barra({ tramo, ancha = false }: { tramo: TaskSpan; ancha?: boolean }) {
  const { eje } = useTimeline();
  const width = Math.max(diasDe(tramo) * eje.px, 4);
  return (
    <i
      className={styles.summary}
      data-total={ancha || undefined}
      style={{ left: xDeFecha(tramo.desde, eje), width }}
    />
  );
}

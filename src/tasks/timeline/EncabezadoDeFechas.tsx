import { memo, useMemo } from 'react';
import { bandasDeMes, type Eje, type Escala, etiquetasDeDias } from './axis';
import styles from './EncabezadoDeFechas.module.css';
import { Rejilla } from './Rejilla';

interface EncabezadoDeFechasProps {
  eje: Eje;
  escala: Escala;
  hoy: string;
}

/** Narrower months have no room for their name. */
const ANCHO_DE_NOMBRE = 34;

export const EncabezadoDeFechas = memo(function EncabezadoDeFechas({
  eje,
  escala,
  hoy,
}: EncabezadoDeFechasProps) {
  const days = useMemo(() => etiquetasDeDias(eje, escala), [eje, escala]);
  const months = useMemo(() => (escala === 'mes' ? [] : bandasDeMes(eje)), [eje, escala]);
  return (
    <div className={styles.header}>
      <div className={styles.corner} />
      <div className={styles.time} data-escala={escala}>
        <Rejilla eje={eje} escala={escala} hoy={hoy} />
        {months.map(({ clave, x, ancho: width, label }) => (
          <div key={clave} className={styles.month} style={{ left: x, width }}>
            {width > ANCHO_DE_NOMBRE && <span>{label}</span>}
          </div>
        ))}
        {days.map(({ iso, x, label, fuerte, finde }) => (
          <span
            key={iso}
            className={styles.day}
            style={{ left: x, width: escala === 'dia' ? eje.px : undefined }}
            data-fuerte={fuerte || undefined}
            data-finde={finde || undefined}
            data-hoy={iso === hoy || undefined}
          >
            <b>{label}</b>
          </span>
        ))}
      </div>
    </div>
  );
});

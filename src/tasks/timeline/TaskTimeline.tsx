import { type CSSProperties, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA } from '../../records/board';
import { AsaDeRedimension, useAnchoRedimensionable } from '../../ui/kit';
import { useSidewaysWheel } from '../board/useSidewaysWheel';
import { useTasksHost, useTaskViewState } from '../screen/contexts';
import type { GruposDeVista } from '../views/columns';
import { AvisoDeArrastre } from './AvisoDeArrastre';
import { ESCALAS_TIMELINE } from './axis';
import { type Abierto, type Timeline, TimelineContext } from './context';
import { EncabezadoDeFechas } from './EncabezadoDeFechas';
import { LineaDeTimeline } from './LineaDeTimeline';
import { MenusDeTimeline } from './MenusDeTimeline';
import { PieDeTimeline } from './PieDeTimeline';
import { Posicion } from './position';
import { Rejilla } from './Rejilla';
import { SelectorDeFila } from './SelectorDeFila';
import styles from './TaskTimeline.module.css';
import { useArrastre } from './useArrastre';
import { useFilas } from './useFilas';
import { useGuardarArrastre } from './useGuardarArrastre';
import { useLineas } from './useLineas';
import { useLineasVisibles } from './useLineasVisibles';
import { useMedidas } from './useMedidas';
import { useNavegacion } from './useNavegacion';

const MENOS_NOMBRES = 140;

/** The groups of a view over time: a band of rows for each, and a lane for every task. */
export function TaskTimeline({ columnas, onRenombrar }: GruposDeVista) {
  const { vista, subgrupo, ranura } = useTaskViewState();
  const nivel = DIMENSION_DE_VISTA[vista] ?? 'proyecto';
  const { hoy } = useTasksHost();
  const grid = useRef<HTMLDivElement>(null);
  useSidewaysWheel(grid, false);
  const { ancho, alto } = useMedidas(grid);
  const nombres = useAnchoRedimensionable({
    storageKey: 'qv_tl_etiqueta',
    min: MENOS_NOMBRES,
    max: 620,
    defaultWidth: 300,
  });
  // On a narrow screen the lanes keep half of it.
  const anchoDeNombres = Math.min(nombres.width, Math.max(MENOS_NOMBRES, ancho / 2));

  const { filas, nombreDePersona } = useFilas(columnas, nivel);
  const [posicion] = useState(() => new Posicion(() => grid.current));
  const { arrastre, agarrar, etiqueta } = useArrastre({
    grid,
    posicion,
    ...useGuardarArrastre({ nivel, filas }),
  });
  const dragged = arrastre?.tramo ?? null;
  const tramos = useMemo(
    () => [dragged, ...filas.flatMap(({ tramo, tramoTotal }) => [tramo, tramoTotal])],
    [filas, dragged],
  );
  const navegacion = useNavegacion({ grid, posicion, tramos, hoy, ancho: ancho - anchoDeNombres });
  const { eje, escala, anchoDeCarril } = navegacion;

  const lineas = useLineas({ filas, columnas, onRenombrar });
  const { escrita, escribirEn, acciones } = lineas;
  const { visibles, alDesplazar } = useLineasVisibles({ ...lineas, grid, alto });
  const [abierto, abrir] = useState<Abierto | null>(null);

  const conResponsable = nivel !== 'persona' && subgrupo !== 'persona';
  const { minimo } = ESCALAS_TIMELINE[escala];
  const timeline = useMemo(
    (): Timeline => ({
      eje,
      minimo,
      hoy,
      conResponsable,
      nombreDePersona,
      agarrar,
      abrir,
      escribirEn,
    }),
    [eje, minimo, hoy, conResponsable, nombreDePersona, agarrar, escribirEn],
  );
  const isEmpty = filas.every(({ col }) => col.tasks.length === 0);

  return (
    <TimelineContext value={timeline}>
      <section
        className={styles.timeline}
        style={
          { '--nombres': `${anchoDeNombres}px`, '--carril': `${anchoDeCarril}px` } as CSSProperties
        }
        data-angosta={anchoDeNombres < 220 || undefined}
        data-arrastre={arrastre && !arrastre.soltado ? arrastre.modo : undefined}
      >
        {ranura &&
          createPortal(<SelectorDeFila nivel={nivel} columnas={columnas} {...acciones} />, ranura)}
        <div
          ref={grid}
          className={styles.grid}
          onScroll={() => {
            // First what reads measures: drawing lines would have them taken anew.
            navegacion.alDesplazar();
            alDesplazar();
          }}
          onWheel={() => posicion.detener()}
          onPointerDownCapture={() => posicion.tomar()}
        >
          <EncabezadoDeFechas eje={eje} escala={escala} hoy={hoy} />
          <div className={styles.rows} style={{ height: lineas.altoTotal }}>
            <div className={styles.lanes}>
              <Rejilla eje={eje} escala={escala} hoy={hoy} />
            </div>
            <div className={styles.column} />
            {visibles.map((linea) => (
              <LineaDeTimeline
                key={linea.clave}
                linea={linea}
                arrastre={arrastre}
                escrita={escrita}
                {...acciones}
              />
            ))}
          </div>
        </div>
        <div className={styles.edge}>
          <AsaDeRedimension
            title={traducir(
              'Arrastrá para ensanchar la columna · doble clic vuelve al ancho de fábrica',
            )}
            onMouseDown={nombres.onResizeMouseDown}
            onDoubleClick={nombres.resetWidth}
          />
        </div>
        {isEmpty && <p className={styles.empty}>{traducir('No hay tareas en esta vista.')}</p>}
        <AvisoDeArrastre arrastre={arrastre} etiqueta={etiqueta} />
        <PieDeTimeline
          {...navegacion}
          sinFecha={filas.reduce((sum, { sinFecha }) => sum + sinFecha, 0)}
        />
      </section>
      <MenusDeTimeline abierto={abierto} onCerrar={() => abrir(null)} />
    </TimelineContext>
  );
}

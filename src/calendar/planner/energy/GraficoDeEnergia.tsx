import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { traducir } from '../../../i18n';
import { between } from '../../../records/between';
import { largoDeRango } from '../../../records/durations';
import { classes } from '../../../ui/classes';
import { COLORES_DE_BLOQUE } from '../blocks';
import type { DayZones } from '../dayZones';
import { energiaMedia, energyCurve, trazoSuave } from '../energyCurve';
import { aHora, type Rango, textoDeRango } from '../minutes';
import styles from './GraficoDeEnergia.module.css';

/** The drawing is always this wide; its height follows the shape of the element. */
const WIDTH = 300;
/** Pixels that the line leaves free over and under itself. */
const TOP = 18;
const BOTTOM = 8;

interface GraficoProps {
  zones: DayZones;
  alto?: number;
  /** The line draws itself when the chart appears. */
  animada?: boolean;
  fondo?: boolean;
}

/** How the energy of a work day rises and falls, over the zones of that day. */
export function GraficoDeEnergia({
  zones,
  alto = 84,
  animada = false,
  fondo = true,
}: GraficoProps) {
  const chart = useRef<SVGSVGElement>(null);
  const width = useWidth(chart) || WIDTH;
  const height = Math.round((WIDTH * alto) / width);
  /** One pixel of the screen, whatever the size of the drawing. */
  const pixel = WIDTH / width;

  const span = Math.max(1, zones.hasta - zones.desde);
  const x = (minute: number) =>
    ((between(minute, zones.desde, zones.hasta) - zones.desde) / span) * WIDTH;
  const y = (energy: number) =>
    height - BOTTOM * pixel - energy * (height - (BOTTOM + TOP) * pixel);

  const line = trazoSuave(
    energyCurve(zones).map(({ minute, energy }) => ({ x: x(minute), y: y(energy) })),
  );
  const mean = y(energiaMedia(zones));
  const hours = [
    { text: aHora(zones.desde), at: x(zones.desde) },
    { text: aHora(zones.hasta), at: x(zones.hasta) },
  ];
  const meal = zones.lunch && (x(zones.lunch[0]) + x(zones.lunch[1])) / 2;

  return (
    <svg
      ref={chart}
      viewBox={`0 0 ${WIDTH} ${height}`}
      preserveAspectRatio="none"
      height={alto}
      role="img"
      aria-label={`${traducir('Pico')} ${textoDeRango(zones.deep)}`}
      className={classes(styles.chart, animada && styles.drawn, fondo && styles.filled)}
      fontSize={11 * pixel}
    >
      {bandsOf(zones).map(({ colour, range }) => (
        <rect
          key={`${colour}${range[0]}`}
          className={styles.band}
          x={x(range[0])}
          width={x(range[1]) - x(range[0])}
          height={height}
          fill={colour}
        />
      ))}
      <path className={styles.area} d={`${line}V${height}H0Z`} fill={COLORES_DE_BLOQUE.deep} />
      <line
        className={styles.mean}
        x2={WIDTH}
        y1={mean}
        y2={mean}
        strokeWidth={pixel}
        strokeDasharray={`${3 * pixel} ${3 * pixel}`}
      />
      <path
        className={styles.line}
        d={line}
        pathLength={1}
        stroke={COLORES_DE_BLOQUE.deep}
        strokeWidth={2 * pixel}
      />
      <text
        x={WIDTH - 4 * pixel}
        y={between(mean - 4 * pixel, 8 * pixel, height - 12 * pixel)}
        textAnchor="end"
      >
        {traducir('media')}
      </text>
      {meal !== null && (
        <text x={meal} y={height - 3 * pixel} textAnchor="middle" fontSize={12 * pixel}>
          🍽
        </text>
      )}
      {hours.map(({ text, at }) => (
        <text
          key={text}
          x={between(at, 16 * pixel, WIDTH - 16 * pixel)}
          y={height - 3 * pixel}
          textAnchor="middle"
        >
          {text}
        </text>
      ))}
    </svg>
  );
}

function bandsOf(zones: DayZones) {
  const { desde, hasta, startMin, endMin, deep, lunch, dip, buffer } = zones;
  const bands: { colour: string; range: Rango | null }[] = [
    { colour: 'var(--text-subtle)', range: [desde, startMin] },
    { colour: 'var(--text-subtle)', range: [endMin, hasta] },
    { colour: COLORES_DE_BLOQUE.deep, range: deep },
    { colour: COLORES_DE_BLOQUE.lunch, range: lunch },
    { colour: COLORES_DE_BLOQUE.dip, range: dip },
    { colour: COLORES_DE_BLOQUE.buffer, range: buffer },
  ];
  return bands.flatMap(({ colour, range }) =>
    range && largoDeRango(range) > 0 ? [{ colour, range }] : [],
  );
}

function useWidth(element: RefObject<Element | null>): number {
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    if (!element.current) return;
    const observer = new ResizeObserver(([entry]) => setWidth(entry?.contentRect.width ?? 0));
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return width;
}

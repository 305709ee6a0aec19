import { escribirFecha, momentoDe, traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { dayAt, dayNumber } from '../../records/days';
import { type TaskSpan, unirTramos } from './spans';

/** How wide a day is drawn, and how narrow a bar gets at most. */
export const ESCALAS_TIMELINE = {
  dia: { px: 34, minimo: 26, label: traducir('Días') },
  semana: { px: 11, minimo: 14, label: traducir('Semanas') },
  mes: { px: 4, minimo: 10, label: traducir('Meses') },
} as const;
export type Escala = keyof typeof ESCALAS_TIMELINE;
export const ESCALAS = Object.keys(ESCALAS_TIMELINE) as Escala[];

const KEY = 'qv_tl_escala';

export const leerEscala = (): Escala => {
  const stored = readText(KEY);
  return ESCALAS.find((escala) => escala === stored) ?? 'semana';
};
export const guardarEscala = (escala: Escala) => writeText(KEY, escala);

/** The days that the lanes show, and how wide each is. */
export interface Eje {
  desde: string;
  dias: number;
  px: number;
}

/** Days before the first thing and after the last one. */
export interface Margen {
  antes: number;
  despues: number;
}

// A date that somebody mistyped by a century must not make the lanes endless.
const YEARS_BACK = 2 * 366;
const YEARS_AHEAD = 3 * 366;

/** Always with today in it. */
export function rangoVisible(
  tramos: Iterable<TaskSpan | null | undefined>,
  hoy: string,
  { antes, despues }: Margen,
): Omit<Eje, 'px'> {
  const today = dayNumber(hoy) ?? 0;
  const all = unirTramos(tramos);
  const first = Math.min(today, dayNumber(all?.desde ?? hoy) ?? today);
  const last = Math.max(today, dayNumber(all?.hasta ?? hoy) ?? today);
  const start = Math.max(first, today - YEARS_BACK) - antes;
  const end = Math.min(last, today + YEARS_AHEAD) + despues;
  return { desde: dayAt(start), dias: end - start + 1 };
}

/** Of the left edge of the day. */
export const xDeFecha = (dia: string, { desde, px }: Pick<Eje, 'desde' | 'px'>): number =>
  ((dayNumber(dia) ?? 0) - (dayNumber(desde) ?? 0)) * px;

/** The day that begins nearest. */
export const fechaDeX = (x: number, { desde, px }: Pick<Eje, 'desde' | 'px'>): string =>
  dayAt((dayNumber(desde) ?? 0) + Math.round(x / px));

// What the header says

interface EtiquetaDeDia {
  iso: string;
  x: number;
  label: string;
  fuerte: boolean;
  finde: boolean;
}

export function etiquetasDeDias(eje: Eje, escala: Escala): EtiquetaDeDia[] {
  return diasDelEje(eje).flatMap(({ iso, date, x }) => {
    const [day, weekday] = [date.getDate(), date.getDay()];
    const plain = { iso, x, finde: false, label: String(day) };
    if (escala === 'dia') {
      return { ...plain, fuerte: weekday === 1, finde: weekday === 0 || weekday === 6 };
    }
    if (escala === 'semana') return weekday === 1 ? { ...plain, fuerte: day <= 7 } : [];
    if (day !== 1) return [];
    const month = (escribirFecha(iso, { month: 'short' }) ?? '').replace('.', '');
    return { ...plain, label: month, fuerte: date.getMonth() === 0 };
  });
}

interface BandaDeMes {
  clave: string;
  x: number;
  ancho: number;
  label: string;
}

export function bandasDeMes(eje: Eje): BandaDeMes[] {
  const bands: BandaDeMes[] = [];
  for (const { iso, date, x } of diasDelEje(eje)) {
    const clave = `${date.getFullYear()}-${date.getMonth()}`;
    const last = bands.at(-1);
    if (last?.clave === clave) {
      last.ancho += eje.px;
      continue;
    }
    const name = escribirFecha(iso, { month: 'long' }) ?? '';
    bands.push({ clave, x, ancho: eje.px, label: name.charAt(0).toUpperCase() + name.slice(1) });
  }
  return bands;
}

/** Where months begin. */
export const lineasDeMes = (eje: Eje): { iso: string; x: number }[] =>
  diasDelEje(eje)
    .filter(({ iso }) => iso.endsWith('-01'))
    .map(({ iso, x }) => ({ iso, x: Math.round(x) }));

function diasDelEje({ desde, dias, px }: Eje): { iso: string; date: Date; x: number }[] {
  const first = dayNumber(desde) ?? 0;
  return Array.from({ length: dias }, (_, index) => {
    const iso = dayAt(first + index);
    return { iso, date: momentoDe(iso) as Date, x: index * px };
  });
}

import { traducir } from '../i18n';
import { isRecord } from '../records/isRecord';

/** How large the cards beside the calendar are. Heights are in pixels. */
const TAMANOS_DE_TARJETA = {
  hoy: {
    chica: { altoMin: 80, altoMax: 160 },
    normal: { altoMin: 112, altoMax: 264 },
    grande: { altoMin: 160, altoMax: 480 },
  },
  /** The first week that is shown, counted from this one, and how many there are. */
  calendarioWatchlist: {
    chica: { desdeSemana: 0, semanas: 2, rotulo: traducir('2 semanas') },
    normal: { desdeSemana: -1, semanas: 3, rotulo: traducir('3 semanas') },
  },
  listaDeCalendarios: {
    chica: { altoMax: 150 },
    normal: { altoMax: 260 },
    grande: { altoMax: 460 },
  },
} as const;

const TAMANOS = ['chica', 'normal', 'grande'] as const;
const ROTULOS = {
  chica: traducir('Chica'),
  normal: traducir('Normal'),
  grande: traducir('Grande'),
};

export type TamanoDeTarjeta = (typeof TAMANOS)[number];
export type TarjetaDeCalendario = keyof typeof TAMANOS_DE_TARJETA;

/** What a person chose. Cards of the normal size aren't in it. */
export type CardSizes = Partial<Record<TarjetaDeCalendario, TamanoDeTarjeta>>;

interface Medidas {
  altoMin?: number;
  altoMax?: number;
  desdeSemana?: number;
  semanas?: number;
  rotulo?: string;
}

export const tamanoValido = (tamano: unknown): tamano is TamanoDeTarjeta =>
  TAMANOS.includes(tamano as TamanoDeTarjeta);

export const tamanoDeTarjetaValido = (tarjeta: string, tamano: unknown): boolean =>
  tamanoValido(tamano) && tamano in (medidasDe(tarjeta) ?? {});

export function opcionesDeTamano(tarjeta: string): { key: TamanoDeTarjeta; label: string }[] {
  const medidas = medidasDe(tarjeta) ?? {};
  return TAMANOS.filter((tamano) => tamano in medidas).map((key) => ({
    key,
    label: medidas[key]?.rotulo ?? ROTULOS[key],
  }));
}

/** Of a stored value, what still makes sense. */
export function limpiarTamanos(value: unknown): CardSizes {
  if (!isRecord(value) || Array.isArray(value)) return {};
  return Object.fromEntries(
    Object.entries(value).filter(([tarjeta, tamano]) => tamanoDeTarjetaValido(tarjeta, tamano)),
  );
}

export function medidasDeTarjeta(tarjeta: string, tamano: unknown): Medidas | null {
  const medidas = medidasDe(tarjeta);
  if (!medidas) return null;
  return (tamanoValido(tamano) && medidas[tamano]) || medidas.normal || null;
}

export function conTamano(value: unknown, tarjeta: string, tamano: unknown): CardSizes {
  const tamanos = limpiarTamanos(value);
  if (!tamanoDeTarjetaValido(tarjeta, tamano)) return tamanos;
  const { [tarjeta as TarjetaDeCalendario]: _former, ...others } = tamanos;
  return tamano === 'normal' ? others : { ...others, [tarjeta]: tamano };
}

function medidasDe(tarjeta: string): Partial<Record<TamanoDeTarjeta, Medidas>> | null {
  return Object.hasOwn(TAMANOS_DE_TARJETA, tarjeta)
    ? TAMANOS_DE_TARJETA[tarjeta as TarjetaDeCalendario]
    : null;
}

import { traducir } from '../i18n';
import {
  actionClarity,
  ambiguityLevel,
  type ConClaridad,
  hasAnchorEntity,
  type NivelDeAmbiguedad,
} from '../records/ambiguity';

const ETIQUETAS: Record<NivelDeAmbiguedad, string> = {
  ambigua: traducir('Ambigua'),
  muy_ambigua: traducir('Muy ambigua'),
};

export const ambiguityLabel = (level: NivelDeAmbiguedad | null) => level && ETIQUETAS[level];

export function ambiguityReason(item: ConClaridad): string | null {
  const level = ambiguityLevel(item);
  if (!level) return null;
  const what =
    actionClarity(item) === 0
      ? traducir('no se entiende qué hay que hacer')
      : traducir('la acción no dice sobre qué');
  const why = hasAnchorEntity(item)
    ? traducir('leída suelta en Tareas va a costar entenderla')
    : traducir('y no cuelga de ningún proyecto ni persona');
  return `${ETIQUETAS[level]} — ${what}${level === 'ambigua' ? ':' : ''} ${why}`;
}

export type ColoresDeAmbiguedad = {
  bg: string;
  color: string;
  borde: string;
  /** Of the sign where it stands alone: its outline, and what it is filled with. */
  tinta: string;
  brillo: string;
};

const COLORES: Record<NivelDeAmbiguedad, Record<'light' | 'dark', ColoresDeAmbiguedad>> = {
  ambigua: {
    light: {
      bg: '#FDE68A',
      color: '#7A5A00',
      borde: '#E3B505',
      tinta: '#8A6300',
      brillo: '#F5CE12',
    },
    dark: {
      bg: '#6E5A0F',
      color: '#FDE68A',
      borde: '#C9A227',
      tinta: '#F0D24A',
      brillo: '#EFCA08',
    },
  },
  muy_ambigua: {
    light: {
      bg: '#C2410C',
      color: '#FFF1E8',
      borde: '#9A3412',
      tinta: '#B03A0B',
      brillo: '#EA580C',
    },
    dark: {
      bg: '#7F2D0E',
      color: '#FFD9C2',
      borde: '#C2410C',
      tinta: '#FB7A3C',
      brillo: '#EA580C',
    },
  },
};

export const ambiguityColors = (level: NivelDeAmbiguedad | null, dark: boolean) =>
  level && COLORES[level][dark ? 'dark' : 'light'];

/** The sign of an ambiguous task, in a square of 24 units. */
export const ambiguityIconShape = {
  cuerpo: 'M12 2.9 L22.6 20.6 Q23.2 21.7 22 21.7 L2 21.7 Q0.8 21.7 1.4 20.6 Z',
  palo: { x: 10.85, y: 8.7, width: 2.3, height: 6.2, rx: 1.15 },
  punto: { cx: 12, cy: 18.2, r: 1.35 },
} as const;

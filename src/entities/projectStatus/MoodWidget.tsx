import { type LucideIcon, Minus, TrendingDown, TrendingUp } from 'lucide-react';
import { traducir } from '../../i18n';
import styles from './widgets.module.css';

/** How people felt in the meetings of something. */
export interface Humor {
  etiqueta: string;
  energia?: string | null;
  tendencia?: string | null;
  /** How many meetings tell so. */
  reuniones: number;
}

const MOODS: Readonly<Record<string, { label: string; color: string }>> = {
  bien: { label: traducir('Bien'), color: 'var(--green)' },
  neutro: { label: traducir('Neutro'), color: 'var(--yellow)' },
  mal: { label: traducir('Mal'), color: 'var(--red)' },
};

const TRENDS: Readonly<Record<string, { Icono: LucideIcon; words: string }>> = {
  mejora: { Icono: TrendingUp, words: traducir('mejorando') },
  empeora: { Icono: TrendingDown, words: traducir('empeorando') },
  igual: { Icono: Minus, words: traducir('estable') },
};

const ENERGIES: Readonly<Record<string, string>> = {
  alta: traducir('alta'),
  media: traducir('media'),
  baja: traducir('baja'),
};

export function MoodWidget({ humor, sinDato = true }: { humor?: Humor | null; sinDato?: boolean }) {
  if (!humor) {
    return sinDato ? <span className={styles.quiet}>{traducir('Sin humor medido')}</span> : null;
  }
  const { etiqueta, energia, tendencia, reuniones } = humor;
  const { label, color } = MOODS[etiqueta] ?? { label: etiqueta, color: 'var(--text-tertiary)' };
  const trend = TRENDS[tendencia ?? ''];
  const title = [
    energia && traducir('energía {{e}}', { e: ENERGIES[energia] ?? energia }),
    trend?.words,
    reuniones === 1 ? traducir('1 reunión') : traducir('{{n}} reuniones', { n: reuniones }),
  ];
  return (
    <span className={styles.mood} title={title.filter(Boolean).join(' · ')}>
      <i style={{ background: color }} />
      {label}
      {trend && <trend.Icono size={13} role="img" aria-label={trend.words} />}
    </span>
  );
}

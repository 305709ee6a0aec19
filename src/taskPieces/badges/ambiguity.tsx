import type { CSSProperties } from 'react';
import { traducir } from '../../i18n';
import { ambiguityLevel, type ConClaridad } from '../../records/ambiguity';
import { useTheme } from '../../ui/theme';
import {
  ambiguityColors,
  ambiguityIconShape,
  ambiguityLabel,
  ambiguityReason,
  type ColoresDeAmbiguedad,
} from '../ambiguity';
import styles from './badges.module.css';

interface MarcaDelDiarioProps {
  task: ConClaridad;
  /** Only its sign. */
  compact?: boolean;
  isReadOnly?: boolean;
  /** How it can be mended; null for no word about that. */
  arreglo?: string | null;
}

/** Says that it won't be clear later what a task means. */
export function MarcaDelDiario({
  task,
  compact = false,
  isReadOnly = false,
  arreglo = isReadOnly ? null : traducir('editala en la nota del día'),
}: MarcaDelDiarioProps) {
  const { isDark } = useTheme();
  const level = ambiguityLevel(task);
  const colours = ambiguityColors(level, isDark);
  if (!colours) return null;
  const title = [ambiguityReason(task), arreglo].filter(Boolean).join(' · ');
  if (compact) {
    return (
      <span role="img" aria-label={title} title={title} className={styles.sign}>
        <IconoDeMarca colores={colours} size={12} />
      </span>
    );
  }
  const { bg, color, borde } = colours;
  return (
    <span
      className={styles.badge}
      title={title}
      style={{ background: bg, color, borderColor: borde }}
    >
      <IconoDeMarca colores={colours} size={10} sobrePastilla />
      {ambiguityLabel(level)}
    </span>
  );
}

interface IconoDeMarcaProps {
  colores: ColoresDeAmbiguedad;
  size?: number;
  /** It stands on a badge of the same colours. */
  sobrePastilla?: boolean;
  style?: CSSProperties;
}

export function IconoDeMarca({
  colores,
  size = 11,
  sobrePastilla = false,
  style,
}: IconoDeMarcaProps) {
  const { color, bg, brillo, tinta } = colores;
  const body = sobrePastilla
    ? { fill: color }
    : { fill: brillo, stroke: tinta, strokeWidth: 1.6, strokeLinejoin: 'round' as const };
  const mark = sobrePastilla ? bg : tinta;
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      aria-hidden="true"
      style={{ flex: 'none', ...style }}
    >
      <path d={ambiguityIconShape.cuerpo} {...body} />
      <rect {...ambiguityIconShape.palo} fill={mark} />
      <circle {...ambiguityIconShape.punto} fill={mark} />
    </svg>
  );
}

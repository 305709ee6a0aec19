import type { CSSProperties } from 'react';
import { storedIsDark } from './theme/storedTheme';

const HEIGHTS = { sm: 22, md: 40, lg: 62 } as const;
const MARK_HEIGHTS = { sm: 19, md: 34, lg: 52 } as const;
type Size = keyof typeof HEIGHTS;

interface LogoProps {
  size?: Size;
  /**
   * True on a dark background. Wherever there is a theme, pass its `isDark`: the stored flag can
   * differ from it.
   */
  dark?: boolean;
  /** The symbol alone. */
  mark?: boolean;
  /** The full logo in one colour. */
  mono?: boolean;
  className?: string;
  style?: CSSProperties;
}

export function Logo({
  size = 'md',
  dark = storedIsDark(),
  mark = false,
  mono = false,
  className = '',
  style,
}: LogoProps) {
  const heights = mark ? MARK_HEIGHTS : HEIGHTS;
  return (
    <img
      src={logoFile(dark, mark, mono)}
      alt="quorvanelle"
      draggable={false}
      className={className}
      style={{ height: heights[size] ?? heights.md, width: 'auto', display: 'block', ...style }}
    />
  );
}

function logoFile(dark: boolean, mark: boolean, mono: boolean): string {
  if (mark) return dark ? '/iso-blanco.svg' : '/iso-negro.svg';
  if (mono) return dark ? '/logo-blanco.svg' : '/logo-negro.svg';
  return dark ? '/logo-oscuro.svg' : '/logo-claro.svg';
}

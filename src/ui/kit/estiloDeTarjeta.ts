import type { CSSProperties } from 'react';
import type { ThemePalette } from '../theme';

/** The look of a card, with what a card adds to it. */
export const estiloDeTarjeta = (
  theme: ThemePalette,
  isDark: boolean,
  extra?: CSSProperties,
): CSSProperties => ({
  border: `1px solid ${theme.border.primary}`,
  borderRadius: 12,
  background: theme.bg.surface,
  boxShadow: isDark ? 'none' : 'var(--shadow-card)',
  ...extra,
});

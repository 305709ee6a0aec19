import type { CSSProperties } from 'react';

/** The look of a card, with what a card adds to it. */
export const estiloDeTarjeta = (extra?: CSSProperties): CSSProperties => ({
  border: '1px solid var(--border-primary)',
  borderRadius: 12,
  background: 'var(--bg-surface)',
  boxShadow: 'var(--shadow-card)',
  ...extra,
});

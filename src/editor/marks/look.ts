import type { CSSProperties } from 'react';
import type { EstadoDeMarca, MarkClass } from './types';

type Look = { color: string; bg: string; opacity: string };

const DONE = {
  light: { color: '#15803d', bg: 'rgba(34,197,94,0.14)', opacity: '1' },
  dark: { color: '#86efac', bg: 'rgba(34,197,94,0.18)', opacity: '1' },
};

const LOOKS: Record<
  EstadoDeMarca | 'inferida' | 'declarada' | 'R',
  Record<'light' | 'dark', Look>
> = {
  inferida: {
    light: { color: '#94a3b8', bg: 'rgba(148,163,184,0.13)', opacity: '0.82' },
    dark: { color: '#94a3b8', bg: 'rgba(148,163,184,0.13)', opacity: '0.82' },
  },
  declarada: {
    light: { color: '#475569', bg: 'rgba(71,85,105,0.16)', opacity: '1' },
    dark: { color: '#e2e8f0', bg: 'rgba(226,232,240,0.18)', opacity: '1' },
  },
  R: {
    light: { color: '#1d4ed8', bg: 'rgba(71,85,105,0.16)', opacity: '1' },
    dark: { color: '#93c5fd', bg: 'rgba(226,232,240,0.18)', opacity: '1' },
  },
  hecha: DONE,
  sonado: DONE,
  cancelada: {
    light: { color: '#b91c1c', bg: 'rgba(239,68,68,0.12)', opacity: '1' },
    dark: { color: '#fca5a5', bg: 'rgba(239,68,68,0.18)', opacity: '1' },
  },
};

/** The colours of a mark that isn't ambiguous. */
export function intelMarkStyle({
  cls,
  estado,
  declarado,
  dark,
}: {
  cls: MarkClass;
  estado?: EstadoDeMarca | null;
  declarado?: boolean;
  dark: boolean;
}): Look {
  const inferred = declarado ? 'declarada' : 'inferida';
  return LOOKS[estado ?? (cls === 'R' ? 'R' : inferred)][dark ? 'dark' : 'light'];
}

/** The box of a mark. */
export const intelPillStyle = {
  display: 'inline-flex',
  alignItems: 'center',
  justifyContent: 'center',
  flexShrink: 0,
  height: '15px',
  padding: '1px 5px',
  borderRadius: '3px',
  fontFamily: 'var(--font-mono)',
  fontSize: '8.5px',
  fontWeight: 700,
  letterSpacing: '0.04em',
  lineHeight: 1,
  userSelect: 'none',
  whiteSpace: 'nowrap',
} as const satisfies CSSProperties;

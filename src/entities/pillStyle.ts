import type { CSSProperties } from 'react';
import { type EntityColours, entityColors, frenteColors, type Intensidad } from './colours';

/** The box of every pill that stands for an entity. Its colours come with the type. */
export const ESTILO_DE_PILDORA = {
  gap: 4,
  minHeight: 22,
  maxWidth: 200,
  minWidth: 0,
  boxSizing: 'border-box',
} as const satisfies CSSProperties;

/** The name inside it stays on one line. */
export const ESTILO_DE_TEXTO_DE_PILDORA = {
  overflow: 'hidden',
  textOverflow: 'ellipsis',
  whiteSpace: 'nowrap',
  minWidth: 0,
} as const satisfies CSSProperties;

const SIZES = {
  sm: { fontSize: '9.5px', padding: '1px 5px', display: 'inline-flex' },
  md: { fontSize: '10.5px', padding: '1px 6px', display: 'inline-flex' },
  lg: { fontSize: '12px', padding: '1px 6px', display: 'inline-flex' },
  /** Flows as a part of the text around it. */
  inline: { fontSize: 'inherit', padding: '1px 6px', display: 'inline' },
} as const satisfies Record<string, CSSProperties>;

export type TamanoDePildora = keyof typeof SIZES;

export type OpcionesDePildora = {
  tamano?: TamanoDePildora;
  intensidad?: Intensidad;
  /** False: drawn faintly, with a dashed border, whatever the intensity. */
  confirmado?: boolean;
  /** It can be clicked, or something dropped on it. */
  destino?: boolean;
};

/** The pill of an entity of this kind, or of a workstream ("frente"). */
export function entityPillStyle(
  kind: string,
  dark: boolean,
  {
    tamano = 'md',
    intensidad = 'chip',
    confirmado = true,
    destino = false,
  }: OpcionesDePildora = {},
): CSSProperties {
  const isFrente = kind === 'frente';
  const colours = isFrente
    ? coloursOfFrente(dark)
    : entityColors(kind, dark, confirmado ? intensidad : 'fantasma');
  return {
    ...(SIZES[tamano] ?? SIZES.md),
    alignItems: 'center',
    borderRadius: '4px',
    fontWeight: 600,
    lineHeight: 1.6,
    whiteSpace: 'nowrap',
    background: colours.bg,
    color: colours.text,
    border: borderOf(colours.border, isFrente, confirmado),
    ...(destino && { cursor: 'pointer', fontFamily: 'inherit' }),
  };
}

function borderOf(colour: string, isFrente: boolean, confirmado: boolean): string {
  if (isFrente) return `1px solid ${colour}`;
  return confirmado ? '1px solid transparent' : `1px dashed ${colour}`;
}

function coloursOfFrente(dark: boolean): EntityColours {
  const theme = dark ? 'dark' : 'light';
  return {
    bg: frenteColors.suave[theme],
    text: frenteColors.base,
    border: frenteColors.borde[theme],
  };
}

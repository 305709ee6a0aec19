import type { ReactNode } from 'react';

export interface IllustrationPalette {
  superficie: string;
  trazo: string;
  tinta: string;
  tintaSuave: string;
  acento: string;
  sobreAcento: string;
}

export function paletaDeIlustracion(dark: boolean, acento: string): IllustrationPalette {
  const colours = dark
    ? {
        superficie: 'rgba(255,255,255,0.07)',
        trazo: 'rgba(255,255,255,0.14)',
        tinta: 'rgba(255,255,255,0.20)',
        tintaSuave: 'rgba(255,255,255,0.11)',
      }
    : {
        superficie: '#FFFFFF',
        trazo: 'rgba(0,0,0,0.08)',
        tinta: 'rgba(0,0,0,0.11)',
        tintaSuave: 'rgba(0,0,0,0.06)',
      };
  return { ...colours, acento, sobreAcento: '#FFFFFF' };
}

export function LienzoDeIlustracion({ children }: { children: ReactNode }) {
  return (
    <svg
      viewBox="0 0 320 130"
      height={130}
      role="presentation"
      aria-hidden="true"
      style={{
        display: 'block',
        width: '100%',
        maxWidth: 320,
        margin: '0 auto',
        overflow: 'visible',
      }}
    >
      {children}
    </svg>
  );
}

interface BarProps {
  x: number;
  y: number;
  ancho: number;
  color: string;
  alto?: number;
}

/** A line of text: never letters, always a bar with round ends. */
export function BarraDeIlustracion({ x, y, ancho, color, alto = 6 }: BarProps) {
  return <rect x={x} y={y} width={ancho} height={alto} rx={alto / 2} fill={color} />;
}

interface CardProps {
  x: number;
  y: number;
  ancho: number;
  alto: number;
  p: IllustrationPalette;
  r?: number;
}

export function TarjetaDeIlustracion({ x, y, ancho, alto, p, r = 14 }: CardProps) {
  return (
    <rect
      x={x}
      y={y}
      width={ancho}
      height={alto}
      rx={r}
      fill={p.superficie}
      stroke={p.trazo}
      strokeWidth={1}
    />
  );
}

interface TickProps {
  x: number;
  y: number;
  color: string;
}

export function Tilde({ x, y, color }: TickProps) {
  return (
    <path
      d={`M${x - 3.5} ${y} l2.6 2.7 l4.6 -5.2`}
      fill="none"
      stroke={color}
      strokeWidth={1.8}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  );
}

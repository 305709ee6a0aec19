import type { CSSProperties, ReactNode } from 'react';
import type { Herramienta } from '../records/task';

const MARCAS: Record<Herramienta, { title: string; color: string; dibujo: ReactNode }> = {
  clickup: {
    title: 'ClickUp',
    color: '#7B68EE',
    dibujo: (
      <>
        <path d="M4 17.2c4.6 5.1 11.4 5.1 16 0" />
        <path d="m5 11 7-6.2 7 6.2" />
      </>
    ),
  },
  jira: {
    title: 'Jira',
    color: '#2684FF',
    dibujo: <path d="M12 3.5 20.5 12 12 20.5 3.5 12z M12 9.2 14.8 12 12 14.8 9.2 12z" />,
  },
};

interface MarcaDeHerramientaProps {
  herramienta: Herramienta;
  size?: number;
  style?: CSSProperties;
}

/** Says that something also lives in ClickUp or Jira. */
export function MarcaDeHerramienta({ herramienta, size = 11, style }: MarcaDeHerramientaProps) {
  const { title, color, dibujo } = MARCAS[herramienta];
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={3.4}
      strokeLinecap="round"
      strokeLinejoin="round"
      role="img"
      aria-label={title}
      style={{ display: 'inline-block', flex: 'none', verticalAlign: '-0.1em', ...style }}
    >
      <title>{title}</title>
      {dibujo}
    </svg>
  );
}

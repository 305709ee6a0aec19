import type { CSSProperties } from 'react';
import { centredViewBox, WHOLE } from './centredViewBox';
import drawable from './grabar.xml?raw';

/** The phone app draws its own symbol from the same file. */
const TRAZO_GRABAR = /android:pathData="([^"]*)"/.exec(drawable)?.[1] ?? '';
const VIEWBOX_CENTRADO = centredViewBox(TRAZO_GRABAR);

interface SimboloGrabarProps {
  size?: number;
  color?: string;
  centrado?: boolean;
  x?: number;
  y?: number;
  style?: CSSProperties;
}

/** The application's symbol for recording, by itself or within another drawing. */
export const SimboloGrabar = ({
  size = 28,
  color = '#FFFFFF',
  centrado = false,
  ...place
}: SimboloGrabarProps) => (
  <svg
    {...place}
    width={size}
    height={size}
    viewBox={centrado ? VIEWBOX_CENTRADO : WHOLE}
    aria-hidden="true"
  >
    <path d={TRAZO_GRABAR} fill={color} fillRule="nonzero" />
  </svg>
);

import type { CSSProperties } from 'react';
import { isDesktopApp, isTablet } from '../../../platform/detect';

const REGULAR = {
  '--rail-width': '72px',
  '--item-side': '56px',
  '--item-radius': '10px',
  '--label-size': '10.5px',
  '--dot-top': '8px',
  '--dot-right': '12px',
};

const LARGE = {
  '--rail-width': '76px',
  '--item-side': '60px',
  '--item-radius': '11px',
  '--label-size': '11px',
  '--dot-top': '9px',
  '--dot-right': '13px',
};

/** Fingers need larger entries than a pointer. Chosen once, for the life of the page. */
const isLarge = !isDesktopApp() && isTablet();

export const MEDIDAS_DEL_RIEL = (isLarge ? LARGE : REGULAR) as CSSProperties;
export const ICONO_DEL_RIEL = isLarge ? 19 : 17;

import type { MarcoDeVentana } from '../../types';

/** The native window's own insets, published on the root element. */
const LEFT_INSET = 'var(--qv-ventana-izq, 0px)';
const RIGHT_INSET = 'var(--qv-ventana-der, 0px)';

const MAC_CONTROLS = 76;
const WINDOWS_CONTROLS = 138;
const MIN_HEIGHT = 40;

/** The room that the bar leaves at its ends for the window's own controls. */
export function despejeIzquierdo(marco: MarcoDeVentana): string {
  const besideControls = `${Math.min(marco.wcoX, MAC_CONTROLS) + 8}px`;
  if (marco.controlsLeft) return besideControls;
  if (marco.esPuenteEnMac) return marco.pantallaCompleta ? '12px' : '102px';
  if (marco.isWinDesktop) return '12px';
  if (marco.isWCO) return besideControls;
  return marco.esVarianteSinMarco ? '80px' : `calc(12px + ${LEFT_INSET})`;
}

export function despejeDerecho(marco: MarcoDeVentana): string {
  const { isWCO, wcoRightInset } = marco;
  if (marco.isWinDesktop) {
    const isPlausible = isWCO && wcoRightInset > 0 && wcoRightInset < 300;
    return `${(isPlausible ? wcoRightInset : WINDOWS_CONTROLS) + 8}px`;
  }
  if (marco.isMacDesktop) return '12px';
  return isWCO ? `${Math.min(wcoRightInset, 24) + 12}px` : `calc(12px + ${RIGHT_INSET})`;
}

export const altoMinimo = ({ isWCO, wcoHeight }: MarcoDeVentana) =>
  isWCO ? Math.max(wcoHeight + 6, MIN_HEIGHT) : MIN_HEIGHT;

/*
 * Turns the measures of the window and what is known of its host into the flags and insets by
 * which the top bar makes room for window controls. It reads nothing but its argument, so whoever
 * calls it must do so again when a measure changes.
 */
import type { OsFamily } from '../../../platform/detect';
import type { TitleBarArea } from '../../../platform/titleBar';
import type { MarcoDeVentana } from '../../types';

/** Beyond this, the free part of the title bar begins or ends at window controls, not at an edge. */
const ROOM_OF_CONTROLS = 24;

export interface Ventana {
  titleBar: TitleBarArea;
  innerWidth: number;
  os: OsFamily;
  /** The desktop host that offers a bridge. */
  hasBridge: boolean;
  isFrameless: boolean;
  isFullScreen: boolean;
}

export function marcoDeVentana(ventana: Ventana): MarcoDeVentana {
  const { titleBar, hasBridge, isFrameless } = ventana;
  const { isActive: isWCO, x: wcoX, width, height: wcoHeight } = titleBar;
  // With x 0 and width 860 in a window of 1000 this is 140. An area that reaches past the inner
  // width gives 0, not a negative inset.
  const wcoRightInset = isWCO ? Math.max(0, ventana.innerWidth - wcoX - width) : 0;
  // In an ordinary browser tab the system says nothing about the frame, so it is left out.
  const os = hasBridge || isWCO ? ventana.os : null;

  const controlsLeft = isWCO && wcoX > ROOM_OF_CONTROLS;
  // The left side goes first: where both sides have room, only controlsLeft is set.
  const controlsRight = isWCO && !controlsLeft && wcoRightInset > ROOM_OF_CONTROLS;
  const isMacDesktop = os === 'mac' || controlsLeft;
  // Controls on the right are enough, so an installed window on Linux with 140 free there counts
  // as well.
  const isWinDesktop = os === 'windows' || controlsRight;
  const esPuenteEnMac = hasBridge && os === 'mac';
  return {
    isWCO,
    wcoX,
    wcoHeight,
    wcoRightInset,
    esVarianteSinMarco: isFrameless,
    controlsLeft,
    isMacDesktop,
    isWinDesktop,
    esPuenteEnMac,
    anularDespejeDelShell: esPuenteEnMac || isWinDesktop,
    pantallaCompleta: esPuenteEnMac && ventana.isFullScreen,
    controlesEnLaBarra: isWCO || hasBridge || isFrameless || isMacDesktop || isWinDesktop,
  };
}

/*
 * Checks the frame together with the clearances and the height that the top bar derives from it.
 * Each case starts from a plain browser window 1000 wide and changes only what it is about.
 */
import { expect, it } from 'vitest';
import { altoMinimo, despejeDerecho, despejeIzquierdo } from '../topBar/despeje';
import { marcoDeVentana, type Ventana } from './marcoDeVentana';

/**
 * Without a bridge or an active title bar area the 'mac' here has no effect, since marcoDeVentana
 * then takes the system as null.
 */
const BROWSER: Ventana = {
  titleBar: { isActive: false, x: 0, width: 0, height: 0 },
  innerWidth: 1000,
  os: 'mac',
  hasBridge: false,
  isFrameless: false,
  isFullScreen: false,
};
/**
 * The window stays 1000 wide, so whatever x and width leave over is the room on the right:
 * installed(0, 860) leaves 140.
 */
const installed = (x: number, width: number, height = 33): Ventana => ({
  ...BROWSER,
  titleBar: { isActive: true, x, width, height },
});

// With an x of 88 the controls count as being on the left. On Windows a width of 1000 leaves no
// room to measure, and the system alone must bring the 146px.
it.each<[string, Ventana, left: string, right: string]>([
  [
    'in a browser',
    BROWSER,
    'calc(12px + var(--qv-ventana-izq, 0px))',
    'calc(12px + var(--qv-ventana-der, 0px))',
  ],
  ['installed, with controls on the left', installed(88, 912), '84px', '12px'],
  ['installed, with controls on the right', { ...installed(0, 860), os: 'linux' }, '12px', '148px'],
  [
    'installed on Windows, without a measure',
    { ...installed(0, 1000), os: 'windows' },
    '12px',
    '146px',
  ],
  ['in the Mac application', { ...BROWSER, hasBridge: true }, '102px', '12px'],
  ['in it, full screen', { ...BROWSER, hasBridge: true, isFullScreen: true }, '12px', '12px'],
  ['in the Windows application', { ...BROWSER, os: 'windows', hasBridge: true }, '12px', '146px'],
  [
    'in a window without a frame',
    { ...BROWSER, isFrameless: true },
    '80px',
    'calc(12px + var(--qv-ventana-der, 0px))',
  ],
])('%s the bar keeps clear of the window controls', (_, ventana, left, right) => {
  const marco = marcoDeVentana(ventana);
  expect([despejeIzquierdo(marco), despejeDerecho(marco)]).toEqual([left, right]);
});

// A title bar of 33 doesn't lower the bar below the 40 it has in a browser, while one of 50 raises
// it to 56.
it('is as high as the title bar that it replaces', () => {
  const heights = [BROWSER, installed(88, 912), installed(88, 912, 50)].map((ventana) =>
    altoMinimo(marcoDeVentana(ventana)),
  );
  expect(heights).toEqual([40, 40, 56]);
});

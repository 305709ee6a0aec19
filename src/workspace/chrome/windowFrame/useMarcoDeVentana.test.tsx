// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { sendWindowEvent } from '../../../backend/windowEvents';
import type { DesktopBridge } from '../../../platform/desktopBridge';
import { render } from '../../../ui/testing';
import { LIGHT_PALETTE } from '../../../ui/theme';
import type { MarcoDeVentana } from '../../types';
import { useMarcoDeVentana } from './useMarcoDeVentana';

/**
 * Holds the result of the latest render, so the tests can read it without any markup.
 */
let marco: MarcoDeVentana;

function Screen() {
  marco = useMarcoDeVentana(LIGHT_PALETTE);
  return null;
}

/**
 * The user agent and the bridge must be in place before the render, because the hook looks at its
 * host once, when it mounts. The empty act lets promises that are already settled reach the state.
 */
async function inMacApplication(bridge: Partial<DesktopBridge>) {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Macintosh');
  window.quorvanelleDesktop = { isDesktop: true, ...bridge };
  render(<Screen />);
  await act(async () => {});
}

/**
 * The sizes are assigned by hand, as jsdom has no real window to resize; the event then makes the
 * hook measure them.
 */
const resizeTo = (width: number, height: number) => {
  Object.assign(window, { outerWidth: width, outerHeight: height });
  act(() => window.dispatchEvent(new Event('resize')));
};

afterEach(() => {
  delete window.quorvanelleDesktop;
  vi.restoreAllMocks();
});

it('measures the window until the host tells whether it is full screen', async () => {
  vi.spyOn(window.screen, 'width', 'get').mockReturnValue(1440);
  vi.spyOn(window.screen, 'height', 'get').mockReturnValue(900);
  // A question that fails must not count as an answer, so the size goes on deciding: 1440 by 900
  // fills the mocked screen.
  await inMacApplication({ isFullScreen: () => Promise.reject(new Error('too old')) });
  resizeTo(1440, 900);
  expect(marco.pantallaCompleta).toBe(true);
  act(() => sendWindowEvent('qv-pantalla-completa', false));
  // The window still fills the screen by its size, so the flag stays false only if the host's word
  // has ended the measuring.
  resizeTo(1440, 900);
  expect(marco.pantallaCompleta).toBe(false);
});

it('believes what the host says later more than its first answer', async () => {
  // Replaced by the promise's resolve once the hook asks, which lets the test answer after the
  // event.
  let answer = (_: boolean) => {};
  const isFullScreen = () =>
    new Promise<boolean>((resolve) => {
      answer = resolve;
    });
  await inMacApplication({ isFullScreen });
  act(() => sendWindowEvent('qv-pantalla-completa', true));
  // This answer was asked for before the event but arrives after it, so the true of the event has
  // to stand.
  await act(async () => answer(false));
  expect(marco.pantallaCompleta).toBe(true);
});

it('paints the title bar in the colours of the page', async () => {
  const setTitleBarOverlay = vi.fn();
  await inMacApplication({ setTitleBarOverlay });
  const { bg, text } = LIGHT_PALETTE;
  expect(setTitleBarOverlay).toHaveBeenLastCalledWith({
    color: bg.primary,
    symbolColor: text.primary,
  });
  // The hook writes this colour in the same effect as the overlay, and creates the element if
  // there is none.
  const meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  expect(meta?.content).toBe(bg.primary);
});

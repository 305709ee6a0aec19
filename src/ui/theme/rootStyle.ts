import { LIGHT_PALETTE, paletteVariables, type ThemePalette } from './palettes';
import { zoomPercent } from './zoom';

/**
 * What the theme writes on the page itself. Native controls and scroll bars follow the colour
 * scheme of the root element, so it must be in step with the interface.
 */
let scheme: 'light' | 'dark' = 'light';
let forcedLight = 0;

export function paintRoot(palette: ThemePalette, isDark: boolean): void {
  const root = document.documentElement;
  for (const [name, colour] of Object.entries(paletteVariables(palette))) {
    root.style.setProperty(name, colour);
  }
  root.dataset.theme = isDark ? 'dark' : 'light';
  root.style.background = palette.bg.primary;
  scheme = isDark ? 'dark' : 'light';
  applyScheme();
}

/** Returns the function that gives the page back as it was. */
export function forceLightRoot(): () => void {
  const before = document.body.style.background;
  forcedLight += 1;
  document.body.style.background = LIGHT_PALETTE.bg.primary;
  applyScheme();
  return () => {
    forcedLight -= 1;
    document.body.style.background = before;
    applyScheme();
  };
}

export function zoomRoot(zoom: number): void {
  const root = document.documentElement;
  root.style.setProperty('--ui-zoom', String(zoom));
  if (zoom === 1) delete root.dataset.uiZoom;
  else root.dataset.uiZoom = String(zoomPercent(zoom));
}

function applyScheme() {
  document.documentElement.style.colorScheme = forcedLight > 0 ? 'light' : scheme;
}

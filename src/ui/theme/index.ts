export { NAV_POSITIONS, type NavPosition, normaliseNavPosition } from './navigation';
export { PaletteScope, usePaletteScope } from './PaletteScope';
export {
  DARK_SHARED_COLOURS,
  DARK_VARIANTS,
  type DarkVariant,
  LIGHT_PALETTE,
  type ThemePalette,
} from './palettes';
export * from './phoneLayout';
export { storedIsDark, storedPalette, type ThemeMode } from './storedTheme';
export {
  ForcedLightThemeProvider,
  type ThemeContextValue,
  ThemeProvider,
  useTheme,
} from './ThemeProvider';
export { DEFAULT_ZOOM, snapZoom, ZOOM_STEPS, zoomPercent } from './zoom';

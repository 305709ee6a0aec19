/** How wide a dialog gets at most. */
export const DIALOG_WIDTHS = {
  sm: 384,
  md: 448,
  lg: 512,
  xl: 672,
  '2xl': 896,
  '3xl': 1024,
} as const;

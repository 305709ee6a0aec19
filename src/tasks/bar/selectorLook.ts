/** A choice in the toolbar looks like the buttons beside it. */
export const SELECTOR_DE_BARRA = {
  borderColor: 'transparent',
  background: 'none',
  color: 'var(--text-primary)',
  fontSize: 'var(--type-s)',
  fontWeight: 550,
} as const;

import { type CSSProperties, createContext, type ReactNode, useContext, useMemo } from 'react';
import { paletteVariables, type ThemePalette } from './palettes';

interface Scope {
  palette: ThemePalette;
  isDark: boolean;
}

const ScopeContext = createContext<Scope | null>(null);

/** Paints a part of the page with a palette of its own, its floating layers included. */
export function PaletteScope({ palette, isDark, children }: Scope & { children: ReactNode }) {
  const scope = useMemo(() => ({ palette, isDark }), [palette, isDark]);
  return (
    <ScopeContext value={scope}>
      <div {...scopeAttributes(scope)}>{children}</div>
    </ScopeContext>
  );
}

/** What a layer outside the tree of elements must carry to look like the part that opened it. */
export function usePaletteScope() {
  const scope = useContext(ScopeContext);
  return useMemo(() => (scope ? scopeAttributes(scope) : null), [scope]);
}

function scopeAttributes({ palette, isDark }: Scope) {
  const style: CSSProperties = {
    display: 'contents',
    color: palette.text.primary,
    colorScheme: isDark ? 'dark' : 'light',
    ...paletteVariables(palette),
  };
  return { style, 'data-theme': isDark ? 'dark' : 'light' };
}

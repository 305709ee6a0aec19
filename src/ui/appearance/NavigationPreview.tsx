import { tinte } from '../colours';
import type { NavPosition, ThemePalette } from '../theme';

const MARK_WIDTHS = [10, 8, 10, 8];

interface NavigationPreviewProps {
  tipo: NavPosition;
  t: ThemePalette;
  isDark: boolean;
}

/** A small window with the sections where they would stand. */
export function NavigationPreview({ tipo, t, isDark }: NavigationPreviewProps) {
  const isColumn = tipo === 'izquierda';
  const line = `1px solid ${t.border.primary}`;
  return (
    <div
      aria-hidden="true"
      style={{
        display: 'flex',
        flexDirection: isColumn ? 'row' : 'column',
        height: 72,
        overflow: 'hidden',
        border: line,
        borderRadius: 6,
        background: t.bg.primary,
      }}
    >
      <div
        style={{
          display: 'flex',
          flexDirection: isColumn ? 'column' : 'row',
          alignItems: 'center',
          gap: isColumn ? 5 : 4,
          flex: 'none',
          padding: isColumn ? '8px 0' : '0 6px',
          background: tinte(t.functional.blue, 'medio', isDark),
          ...(isColumn ? { width: 18, borderRight: line } : { height: 14, borderBottom: line }),
        }}
      >
        {MARK_WIDTHS.map((width, index) => (
          <i
            // biome-ignore lint/suspicious/noArrayIndexKey: the marks never change.
            key={index}
            style={{
              width: isColumn ? 8 : width,
              height: isColumn ? 8 : 4,
              borderRadius: 2,
              background: t.functional.blue,
            }}
          />
        ))}
      </div>
      <div style={{ flex: 1 }} />
    </div>
  );
}

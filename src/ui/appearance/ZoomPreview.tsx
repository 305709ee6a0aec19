import type { ThemePalette } from '../theme';

interface ZoomPreviewProps {
  zoom: number;
  active: boolean;
  theme: ThemePalette;
  isDark: boolean;
}

/** A miniature window whose proportions exaggerate the zoom, so that the steps can be told apart. */
export function ZoomPreview({ zoom, active, theme }: ZoomPreviewProps) {
  const scale = 1 + (zoom - 1) * 2.6;
  const ink = active ? theme.functional.blue : theme.text.subtle;
  const bar = { borderRadius: 1, background: ink };
  return (
    <span
      aria-hidden="true"
      style={{
        display: 'block',
        width: 46,
        height: 34,
        overflow: 'hidden',
        border: `1px solid ${active ? theme.functional.blue : theme.border.primary}`,
        borderRadius: 5,
        background: theme.bg.surface,
        boxShadow: active ? `0 0 0 2px ${theme.functional.blueSoft}` : undefined,
      }}
    >
      <span
        style={{ ...bar, display: 'block', height: scale * 4, borderRadius: 0, opacity: 0.45 }}
      />
      <span style={{ display: 'flex', gap: 3, height: '100%', paddingRight: 3 }}>
        <span style={{ ...bar, flex: 'none', width: scale * 8, borderRadius: 0, opacity: 0.22 }} />
        <span
          style={{
            display: 'grid',
            flex: 1,
            alignContent: 'start',
            gap: scale * 3.2,
            paddingTop: 4,
          }}
        >
          {['100%', '75%', '55%'].map((width) => (
            <span key={width} style={{ ...bar, width, height: scale * 3 }} />
          ))}
        </span>
      </span>
    </span>
  );
}

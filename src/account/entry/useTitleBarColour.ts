import { useEffect } from 'react';
import { useWindowControlsOverlay } from '../../platform/titleBar';

const BLUE = '#184B8A';

/** The installed application may draw its own title bar: the window's buttons then lie on our blue. */
export function useTitleBarColour(): void {
  const { isActive } = useWindowControlsOverlay();

  useEffect(() => {
    if (!isActive) return;
    const metas = [...document.querySelectorAll<HTMLMetaElement>('meta[name="theme-color"]')];
    const before = metas.map((meta) => meta.content);
    for (const meta of metas) meta.content = BLUE;
    return () => {
      for (const [i, meta] of metas.entries()) meta.content = before[i] ?? '';
    };
  }, [isActive]);
}

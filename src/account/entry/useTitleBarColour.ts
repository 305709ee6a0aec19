import { useEffect } from 'react';

interface WindowControlsOverlay extends EventTarget {
  readonly visible: boolean;
}

/** The installed application may draw its own title bar: the window's buttons then lie on our blue. */
export function useTitleBarColour(): void {
  useEffect(() => {
    const { windowControlsOverlay: overlay } = navigator as Navigator & {
      windowControlsOverlay?: WindowControlsOverlay;
    };
    if (!overlay) return;
    const metas = [...document.querySelectorAll<HTMLMetaElement>('meta[name="theme-color"]')];
    const before = metas.map((meta) => meta.content);
    const paint = (blue: boolean) => {
      for (const [i, meta] of metas.entries()) meta.content = blue ? '#184B8A' : (before[i] ?? '');
    };
    const follow = () => paint(overlay.visible);
    follow();
    overlay.addEventListener('geometrychange', follow);
    return () => {
      overlay.removeEventListener('geometrychange', follow);
      paint(false);
    };
  }, []);
}

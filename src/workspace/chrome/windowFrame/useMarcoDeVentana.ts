import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { onWindowEvent } from '../../../backend/windowEvents';
import { askHost, desktopBridge, isFramelessHost } from '../../../platform/desktopBridge';
import { detectOs } from '../../../platform/detect';
import { useWindowControlsOverlay } from '../../../platform/titleBar';
import type { ThemePalette } from '../../../ui/theme';
import type { MarcoDeVentana } from '../../types';
import { marcoDeVentana } from './marcoDeVentana';
import './frameless.css';

/**
 * What the top bar must leave free for the window's own controls. While the screen is there, its
 * colours are also those of the window.
 */
export function useMarcoDeVentana(theme: ThemePalette): MarcoDeVentana {
  const titleBar = useWindowControlsOverlay();
  const host = useMemo(
    () => ({ os: detectOs(), hasBridge: desktopBridge() !== null, isFrameless: isFramelessHost() }),
    [],
  );
  const isFullScreen = useIsFullScreen(host.hasBridge && host.os === 'mac');
  useWindowColours(theme.bg.primary, theme.text.primary);
  useFramelessBody(host.isFrameless);

  return useMemo(
    () => marcoDeVentana({ ...host, titleBar, innerWidth: window.innerWidth, isFullScreen }),
    [host, titleBar, isFullScreen],
  );
}

/** The host knows best; until it has told, the size of the window decides. */
function useIsFullScreen(isFollowed: boolean): boolean {
  const [isFullScreen, setIsFullScreen] = useState(() => isFollowed && fillsScreen());

  useEffect(() => {
    if (!isFollowed) return;
    let isTold = false;
    const tell = (answer: unknown) => {
      isTold = true;
      setIsFullScreen(answer === true);
    };
    const measure = () => {
      if (!isTold) setIsFullScreen(fillsScreen());
    };
    const stopHearing = onWindowEvent('qv-pantalla-completa', tell);
    window.addEventListener('resize', measure);
    measure();
    void askHost((host) => host.isFullScreen?.()).then((answer) => {
      // An event that came meanwhile is newer than this answer.
      if (answer !== undefined && !isTold) tell(answer);
    });
    return () => {
      isTold = true;
      stopHearing();
      window.removeEventListener('resize', measure);
    };
  }, [isFollowed]);

  return isFullScreen;
}

const fillsScreen = () =>
  window.outerWidth >= window.screen.width && window.outerHeight >= window.screen.height;

function useWindowColours(color: string, symbolColor: string): void {
  useEffect(() => {
    void askHost((host) => host.setTitleBarOverlay?.({ color, symbolColor }));
    themeColourMeta().content = color;
  }, [color, symbolColor]);
}

function themeColourMeta(): HTMLMetaElement {
  const found = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]:not([media])');
  if (found) return found;
  const meta = document.createElement('meta');
  meta.name = 'theme-color';
  // The first one that matches counts, and the others have a media condition.
  document.head.prepend(meta);
  return meta;
}

const FRAMELESS_CLASS = 'qv-sin-marco';

function useFramelessBody(isFrameless: boolean): void {
  useLayoutEffect(() => {
    if (!isFrameless) return;
    document.body.classList.add(FRAMELESS_CLASS);
    return () => document.body.classList.remove(FRAMELESS_CLASS);
  }, [isFrameless]);
}

import { useEffect, useState } from 'react';
import { between } from '../../records/between';
import { useClosedByBack } from '../../ui/kit';
import type { AppState } from '../scene/types';
import { useBoard } from './context';

/** Mends the component's own menu, and answers whether that is open. */
export function useOwnMenu(): boolean {
  const { api, container } = useBoard();
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    let menu: AppState['contextMenu'] = null;
    let wasOpen = false;
    const onTouch = () => {
      wasOpen = menu !== null;
    };
    // A finger opens it by staying where it is: what is under it by now would be pressed as it leaves.
    const onRelease = (event: TouchEvent) => {
      if (menu && !wasOpen) event.preventDefault();
    };
    container.addEventListener('touchstart', onTouch, { capture: true, passive: true });
    container.addEventListener('touchend', onRelease, { capture: true, passive: false });
    const stop = api.onChange((_elements, { contextMenu }) => {
      if (contextMenu === menu) return;
      menu = contextMenu;
      setOpen(menu !== null);
      keepInside(container);
    });
    return () => {
      stop();
      container.removeEventListener('touchstart', onTouch, true);
      container.removeEventListener('touchend', onRelease, true);
    };
  }, [api, container]);
  return isOpen;
}

const NOTHING_OPEN = {
  contextMenu: null,
  openMenu: null,
  openPopup: null,
  openSidebar: null,
  openDialog: null,
} satisfies Partial<AppState>;

/** A phone's Back closes what the component itself has opened, and not the board. */
export function useOwnLayersClosedByBack(): void {
  const { api } = useBoard();
  const [isOpen, setOpen] = useState(false);
  useEffect(
    () =>
      api.onChange((_elements, state) =>
        setOpen(Object.keys(NOTHING_OPEN).some((key) => state[key as keyof typeof NOTHING_OPEN])),
      ),
    [api],
  );
  useClosedByBack(isOpen, () => api.updateScene({ appState: NOTHING_OPEN as never }));
}

/** The component places it as if the board began at the corner of the window. */
function keepInside(container: HTMLElement) {
  const menu = container.querySelector('.context-menu')?.parentElement;
  if (!menu) return;
  const { clientWidth, clientHeight } = menu.offsetParent ?? container;
  const { style, offsetLeft, offsetTop, offsetWidth, offsetHeight } = menu;
  style.left = `${between(offsetLeft, 0, clientWidth - offsetWidth)}px`;
  style.top = `${between(offsetTop, 0, clientHeight - offsetHeight)}px`;
}

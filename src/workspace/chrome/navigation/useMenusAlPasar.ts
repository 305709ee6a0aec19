import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { MenusAlPasar } from '../../types';

const CLOSE_AFTER_MS = 500;

/** The menus that open under the pointer: one at a time, closing a moment after it has left. */
export function useMenusAlPasar(): MenusAlPasar {
  const [abierto, setAbierto] = useState<string | null>(null);
  const isTouch = useIsTouch();
  const elements = useRef(new Map<string, HTMLElement>());
  const refs = useRef(new Map<string, (element: HTMLElement | null) => void>());
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);

  const actions = useMemo(() => {
    const stay = () => clearTimeout(closing.current);
    return {
      entrar(clave: string) {
        stay();
        setAbierto(clave);
      },
      salir() {
        stay();
        closing.current = setTimeout(() => setAbierto(null), CLOSE_AFTER_MS);
      },
      cerrar() {
        stay();
        setAbierto(null);
      },
    };
  }, []);

  /** The same function for the same key, or React would take the element away at every drawing. */
  const registrar = useCallback((clave: string) => {
    const known = refs.current.get(clave);
    if (known) return known;
    const register = (element: HTMLElement | null) => {
      if (element) elements.current.set(clave, element);
      else elements.current.delete(clave);
    };
    refs.current.set(clave, register);
    return register;
  }, []);

  useEffect(() => () => clearTimeout(closing.current), []);

  useEffect(() => {
    if (!isTouch || abierto === null) return;
    const onTouch = ({ target }: TouchEvent) => {
      const own = [abierto, `${abierto}:menu`].map((clave) => elements.current.get(clave));
      if (!own.some((element) => element?.contains(target as Node))) actions.cerrar();
    };
    document.addEventListener('touchstart', onTouch, { passive: true });
    return () => document.removeEventListener('touchstart', onTouch);
  }, [isTouch, abierto, actions]);

  return useMemo(
    () => ({ abierto, setAbierto, ...actions, registrar, isTouch }),
    [abierto, actions, registrar, isTouch],
  );
}

function useIsTouch(): boolean {
  const [isTouch, setIsTouch] = useState(() => navigator.maxTouchPoints > 0);
  useEffect(() => {
    if (isTouch) return;
    const onTouch = () => setIsTouch(true);
    window.addEventListener('touchstart', onTouch, { passive: true, once: true });
    return () => window.removeEventListener('touchstart', onTouch);
  }, [isTouch]);
  return isTouch;
}

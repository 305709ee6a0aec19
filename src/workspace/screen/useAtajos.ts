import { useEffect, useEffectEvent } from 'react';
import type { Seccion } from '../types';

/** Command with 1 to 6. */
const ATAJOS_DE_SECCION: readonly Seccion[] = [
  'dailynotes',
  'transcriber',
  'tasks',
  'calendar',
  'docs',
  'status',
];

interface Atajos {
  alternarPaleta: () => void;
  irASeccion: (seccion: Seccion) => void;
  /** Escape that nothing over the page has taken. */
  alEscape: () => void;
}

const abrePaleta = ({ key, metaKey, ctrlKey }: KeyboardEvent) =>
  (metaKey || ctrlKey) && key.toLowerCase() === 'k';

const isOnBoard = ({ target }: Event) =>
  target instanceof Element && target.closest('[data-qv-canvas-id]') !== null;

export function useAtajos({ alternarPaleta, irASeccion, alEscape }: Atajos): void {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, metaKey } = event;
    const seccion = metaKey && /^[1-6]$/.test(key) && ATAJOS_DE_SECCION[Number(key) - 1];
    if (key === 'Escape') return alEscape();
    if (seccion) irASeccion(seccion);
    else if (abrePaleta(event)) alternarPaleta();
    else return;
    event.preventDefault();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event);
    // The drawing component would take the key for links that boards don't have.
    const beforeBoard = (event: KeyboardEvent) => {
      if (!abrePaleta(event) || !isOnBoard(event)) return;
      event.stopPropagation();
      onKey(event);
    };
    window.addEventListener('keydown', beforeBoard, true);
    window.addEventListener('keydown', listener);
    return () => {
      window.removeEventListener('keydown', beforeBoard, true);
      window.removeEventListener('keydown', listener);
    };
  }, []);
}

import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef } from 'react';
import { indexByKey } from '../../../ui/arrowKeys';
import { LAYERS } from '../../../ui/layers';
import { Portal } from '../../../ui/Portal';
import { usePosicionFlotante } from '../../../ui/posicionFlotante';
import type { MenusAlPasar } from '../../types';
import { useBoxOf } from '../useBoxOf';
import styles from './MenuDeEntrada.module.css';
import type { Destino, SeccionDeNavegacion } from './secciones';

interface MenuDeEntradaProps {
  entrada: SeccionDeNavegacion;
  hijos: readonly SeccionDeNavegacion[];
  actual: SeccionDeNavegacion | undefined;
  boton: RefObject<HTMLButtonElement | null>;
  lado: 'abajo' | 'costado';
  conTeclado: boolean;
  menus: MenusAlPasar;
  onElegir: (destino: Destino) => void;
}

/** The sections behind an entry. Its padding bridges the way of the pointer from the entry. */
export function MenuDeEntrada({
  entrada,
  hijos,
  actual,
  boton,
  lado,
  conTeclado,
  menus,
  onElegir,
}: MenuDeEntradaProps) {
  const list = useRef<HTMLDivElement>(null);
  const [ref, style] = usePosicionFlotante(useBoxOf(boton), { lado, separacion: 0 });

  const { registrar } = menus;
  useLayoutEffect(() => {
    const [menu, opener] = [list.current, boton.current];
    const register = registrar(`${entrada.id}:menu`);
    register(menu);
    return () => {
      register(null);
      // However it closes, the keyboard goes on where it was.
      if (menu?.contains(document.activeElement)) opener?.focus({ preventScroll: true });
    };
  }, [registrar, entrada.id, boton]);

  useLayoutEffect(() => {
    if (!conTeclado) return;
    const entries = entriesOf(list.current);
    (entries.find((entry) => entry.ariaCurrent) ?? entries[0])?.focus();
  }, [conTeclado]);

  const volver = () => {
    boton.current?.focus();
    menus.cerrar();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // From the entry, the browser goes on to what follows it.
    if (event.key === 'Tab') return volver();
    const entries = entriesOf(list.current);
    const at = entries.findIndex((entry) => entry.matches(':focus'));
    const next = indexByKey(event.key, at, entries.length);
    const goesBack = event.key === 'Escape' || (lado === 'costado' && event.key === 'ArrowLeft');
    if (!goesBack && next === null) return;
    event.preventDefault();
    event.stopPropagation();
    if (goesBack) volver();
    else if (next !== null) entries[next]?.focus();
  };

  return (
    <Portal>
      <div
        ref={ref}
        className={styles.layer}
        data-lado={lado}
        // Few entries need no scrolling, which would cut the menu's shadow.
        style={{ ...style, overflowY: undefined, zIndex: LAYERS.railMenu }}
      >
        <div
          ref={list}
          role="menu"
          aria-label={entrada.label}
          tabIndex={-1}
          className={styles.menu}
          onKeyDown={onKeyDown}
        >
          {lado === 'costado' && <p className={styles.heading}>{entrada.label}</p>}
          {hijos.map((hijo) => (
            <button
              key={hijo.id}
              type="button"
              role="menuitem"
              tabIndex={-1}
              aria-current={hijo === actual ? 'page' : undefined}
              className={styles.entry}
              onClick={() => onElegir(hijo.ir)}
            >
              <hijo.Icono size={13} aria-hidden="true" />
              {hijo.label}
            </button>
          ))}
        </div>
      </div>
    </Portal>
  );
}

const entriesOf = (list: HTMLElement | null) => [
  ...(list?.querySelectorAll<HTMLElement>('[role="menuitem"]') ?? []),
];

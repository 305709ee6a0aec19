import { type KeyboardEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { boxOf } from '../../../ui/floating';
import { LAYERS } from '../../../ui/layers';
import { Portal } from '../../../ui/Portal';
import { usePosicionFlotante } from '../../../ui/posicionFlotante';
import type { MenusAlPasar } from '../../types';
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
  const [ancla] = useState(() => boton.current && boxOf(boton.current));
  const [ref, style] = usePosicionFlotante(ancla, { lado, separacion: 0 });
  const isPlaced = style.visibility !== 'hidden';

  useEffect(() => {
    if (!conTeclado || !isPlaced) return;
    const entries = entriesOf(list.current);
    (entries.find((entry) => entry.ariaCurrent) ?? entries[0])?.focus();
  }, [conTeclado, isPlaced]);

  const onKeyDown = (event: KeyboardEvent) => {
    const entries = entriesOf(list.current);
    const at = entries.indexOf(document.activeElement as HTMLElement);
    const leaves = ['Escape', 'Tab', lado === 'costado' ? 'ArrowLeft' : ''].includes(event.key);
    const next = { ArrowDown: at + 1, ArrowUp: at - 1, Home: 0, End: -1 }[event.key];
    if (leaves) {
      // From here Tab goes on to what follows the entry.
      boton.current?.focus();
      menus.cerrar();
    }
    if (next !== undefined) entries.at(next % entries.length)?.focus();
    if (event.key !== 'Tab' && (leaves || next !== undefined)) {
      event.preventDefault();
      event.stopPropagation();
    }
  };

  return (
    <Portal>
      <div
        ref={ref}
        className={styles.layer}
        data-lado={lado}
        style={{ ...style, zIndex: LAYERS.railMenu }}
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

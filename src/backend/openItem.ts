import { useEffect, useRef } from 'react';
import type { RowId } from './events';
import { useWindowEvents } from './useWindowEvents';
import { type NavItem, type OpenItem, sendWindowEvent } from './windowEvents';

/** Tells the workspace screen which item a section shows, so that its address and history follow. */
export function useReportOpenItem(tipo: OpenItem, valor: RowId | null | undefined): void {
  const reported = useRef<RowId | null>(null);
  useEffect(() => {
    const now = valor ?? null;
    if (now === reported.current) return;
    reported.current = now;
    sendWindowEvent('qv:nav-item', { tipo, valor: now });
  }, [tipo, valor]);
}

/** Closes the open item when Back, Forward or a link leads to the section without any. */
export function useCloseItemOnNav(tipo: NavItem, close: () => void): void {
  useWindowEvents({
    'qv:nav-cerrar-item': (detail) => {
      if (detail.tipo === tipo) close();
    },
  });
}

/** What kind of thing the person is looking at, for hints that depend on it. */
export interface ItemAbierto {
  type: string;
}

let abierto: ItemAbierto | null = null;

export function fijarItemAbierto(item: ItemAbierto | null): void {
  abierto = item;
}

export const itemAbierto = (): ItemAbierto | null => abierto;

import { type KeyboardEvent, type MouseEvent, useEffect, useRef, useState } from 'react';
import type { NavegacionProps } from '../../types';
import { hijoActual, hijosVisibles, irA, tieneMenu } from './entradas';
import type { Destino, SeccionDeNavegacion } from './secciones';

/** The way to an open menu may lead over a corner of the next entry. */
const PASSES_BY = 120;

/** Wherever the menu stands: nobody knows that before it is open. */
const OPENS = new Set(['ArrowDown', 'ArrowRight']);

/** What the tabs and the rail have in common: they only draw their entries differently. */
export function useEntrada(
  entrada: SeccionDeNavegacion,
  navegacion: NavegacionProps,
  { lado, aviso }: { lado: 'abajo' | 'costado'; aviso?: string },
) {
  const { menus, activeTab } = navegacion;
  const { id, ir } = entrada;
  const conMenu = tieneMenu(entrada);
  const abierta = conMenu && menus.abierto === id;
  const actual = hijoActual(entrada, navegacion);
  const title = [entrada.label, actual?.label, aviso].filter(Boolean).join(' · ');
  const button = useRef<HTMLButtonElement>(null);
  /** Opened by the keyboard, which then goes on in the menu. */
  const [conTeclado, setConTeclado] = useState(false);

  const entering = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(entering.current), []);

  const onMouseEnter = () => {
    if (abierta) return menus.entrar(id);
    setConTeclado(false);
    if (menus.abierto === null) return menus.entrar(id);
    entering.current = setTimeout(() => menus.entrar(id), PASSES_BY);
  };
  const onMouseLeave = () => {
    clearTimeout(entering.current);
    menus.salir();
  };

  const elegir = (destino: Destino) => {
    irA(destino, navegacion);
    menus.cerrar();
  };
  const abrir = (byKeyboard: boolean) => {
    setConTeclado(byKeyboard);
    menus.setAbierto(id);
  };

  const activa = entrada.tabs.includes(activeTab);
  return {
    activa,
    actual,
    Icono: actual?.Icono ?? entrada.Icono,
    /** For the element that holds the button and its menu. */
    zona: {
      'data-tour': entrada.tour,
      ref: conMenu ? menus.registrar(id) : undefined,
      ...(conMenu && !menus.isTouch && { onMouseEnter, onMouseLeave }),
    },
    boton: {
      ref: button,
      type: 'button' as const,
      title: abierta ? undefined : title,
      'aria-label': title,
      'aria-current': activa ? ('page' as const) : undefined,
      'aria-haspopup': conMenu ? ('menu' as const) : undefined,
      'aria-expanded': conMenu ? abierta : undefined,
      onClick: ({ detail }: MouseEvent) => {
        // The clicks that the keyboard makes are none of a pointer's.
        if (menus.isTouch && conMenu && !abierta) abrir(detail === 0);
        else elegir(ir);
      },
      onKeyDown: (event: KeyboardEvent) => {
        if (!conMenu || !OPENS.has(event.key)) return;
        event.preventDefault();
        abrir(true);
      },
    },
    /** For the menu, while it is open. */
    menu: abierta && {
      entrada,
      hijos: hijosVisibles(entrada),
      actual,
      boton: button,
      lado,
      conTeclado,
      menus,
      onElegir: elegir,
    },
  };
}

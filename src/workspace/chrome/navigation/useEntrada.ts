import { type KeyboardEvent, useState } from 'react';
import type { NavegacionProps } from '../../types';
import { hijoActual, hijosVisibles, irA, tieneMenu } from './entradas';
import type { Destino, SeccionDeNavegacion } from './secciones';

/** What the tabs and the rail have in common: they only draw their entries differently. */
export function useEntrada(
  entrada: SeccionDeNavegacion,
  navegacion: NavegacionProps,
  teclaDeMenu: 'ArrowDown' | 'ArrowRight',
) {
  const { menus, activeTab } = navegacion;
  const { id, ir } = entrada;
  const conMenu = tieneMenu(entrada);
  const abierta = conMenu && menus.abierto === id;
  const actual = hijoActual(entrada, navegacion);
  /** Opened by the keyboard, which then goes on in the menu. */
  const [conTeclado, setConTeclado] = useState(false);

  const elegir = (destino: Destino) => {
    irA(destino, navegacion);
    menus.cerrar();
  };
  const abrir = (byKeyboard: boolean) => {
    setConTeclado(byKeyboard);
    menus.setAbierto(id);
  };

  return {
    activa: entrada.tabs.includes(activeTab),
    actual,
    hijos: hijosVisibles(entrada),
    abierta,
    conTeclado,
    Icono: actual?.Icono ?? entrada.Icono,
    titulo: actual ? `${entrada.label} · ${actual.label}` : entrada.label,
    elegir,
    /** For the element that holds the button and its menu. */
    zona: {
      'data-tour': entrada.tour,
      ref: conMenu ? menus.registrar(id) : undefined,
      ...(conMenu &&
        !menus.isTouch && {
          onMouseEnter: () => {
            if (!abierta) setConTeclado(false);
            menus.entrar(id);
          },
          onMouseLeave: menus.salir,
        }),
    },
    boton: {
      'aria-haspopup': conMenu ? ('menu' as const) : undefined,
      'aria-expanded': conMenu ? abierta : undefined,
      onClick: () => {
        if (menus.isTouch && conMenu && !abierta) abrir(false);
        else elegir(ir);
      },
      onKeyDown: (event: KeyboardEvent) => {
        if (!conMenu || event.key !== teclaDeMenu) return;
        event.preventDefault();
        abrir(true);
      },
    },
  };
}

import type { ComponentType, MouseEvent, ReactNode } from 'react';

export type Icono = ComponentType<{ size?: number }>;

/** What a list may hold in the place of an item that a condition left out. */
export type Vacio = null | undefined | false | '' | 0;

/** One entry of a menu. */
export interface AccionDeMenu {
  /** Names the entry among its siblings; the label serves when there is none. */
  key?: string;
  label: string;
  Icono?: Icono;
  /** A ready element, in place of `Icono`. */
  icono?: ReactNode;
  /** "#" and six digits tint the entry; any other colour is left out. */
  color?: string;
  /** It is the current choice. */
  activo?: boolean;
  /** It destroys something. */
  peligro?: boolean;
  disabled?: boolean;
  title?: string;
  /** A short text at the right end of a row. */
  detalle?: string;
  /** A line parts neighbours of different groups. */
  grupo?: string;
  /** Takes the place of the menu's entries when this one is chosen. */
  submenu?: readonly (AccionDeMenu | Vacio)[];
  /** Choosing the entry opens a date picker; `value` is "YYYY-MM-DD" or empty. */
  fecha?: { value?: string | null; onChange: (date: string | null) => void };
  /** The menu stays open after the choice. */
  mantenerAbierto?: boolean;
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
}

/** A word about what the menu belongs to, shown before its entries. */
export interface AvisoDeMenu {
  icono?: ReactNode;
  texto: string;
  title?: string;
}

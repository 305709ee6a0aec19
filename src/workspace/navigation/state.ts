import type { NavItem, OpenItem } from '../../backend/windowEvents';
import { comoQuery } from '../../platform/query';
import type { Seccion, SubDeStatus, VistaDeAtlas } from '../types';
import { cosaDeQuery, seccionDeCosa } from './things';

/** What the screen shows, as far as its address tells it. */
export interface EstadoDeNavegacion {
  seccion: Seccion;
  /** Only of "status". */
  sub: Sub | null;
  item: ItemDeNavegacion | null;
}

export interface ItemDeNavegacion {
  tipo: NavItem;
  /** The item's id, or the name of an entity of the atlas. */
  valor: string;
}

export const SECCIONES: readonly Seccion[] = [
  'workstreams',
  'dailynotes',
  'transcriber',
  'docs',
  'tasks',
  'calendar',
  'canvas',
  'files',
  'clips',
  'status',
];

const SUBS_DE_ESTADO = ['digest', 'yo', 'grafo'] as const;
export type Sub = (typeof SUBS_DE_ESTADO)[number];

/** When an address names several items, the first of these counts. */
const CLAVES_DE_ITEM: readonly NavItem[] = ['recap', 'doc', 'clip', 'entidad', 'workstream'];

export const ITEM_DE_SECCION: Partial<Record<Seccion, NavItem>> = Object.fromEntries(
  CLAVES_DE_ITEM.map((item) => [seccionDeCosa(item), item]),
);

const CLAVES_DE_NAVEGACION = ['tab', 'sub', 'date', ...CLAVES_DE_ITEM];

/** The ids (or names) that the sections have last reported open. */
export type ItemsAbiertos = Partial<Record<OpenItem, string | number | null>>;

export function leerNavegacion(query: string): EstadoDeNavegacion {
  const params = new URLSearchParams(query);
  const cosa = cosaDeQuery((clave) => params.get(clave), CLAVES_DE_ITEM);
  const seccion = cosa ? seccionDeCosa(cosa.tipo) : (seccionDe(params.get('tab')) ?? 'dailynotes');
  const sub =
    (seccion === 'status' && SUBS_DE_ESTADO.find((name) => name === params.get('sub'))) || null;
  return { seccion, sub, item: sub === 'yo' ? null : cosa };
}

export const seccionDe = (tab: string | null): Seccion | undefined =>
  SECCIONES.find((seccion) => seccion === tab);

export const hayEstadoDeNavegacion = (query: string): boolean => {
  const params = new URLSearchParams(query);
  return CLAVES_DE_NAVEGACION.some((clave) => params.has(clave));
};

export function subDeEstado(
  seccion: Seccion,
  pulseSubtab: SubDeStatus,
  vista: VistaDeAtlas,
): Sub | null {
  if (seccion !== 'status') return null;
  if (pulseSubtab === 'momentum') return 'digest';
  return vista === 'atlas' ? null : vista;
}

export function estadoDeNavegacion(
  seccion: Seccion,
  pulseSubtab: SubDeStatus,
  vista: VistaDeAtlas,
  abiertos: ItemsAbiertos,
): EstadoDeNavegacion {
  const sub = subDeEstado(seccion, pulseSubtab, vista);
  const tipo = sub === 'digest' || sub === 'yo' ? undefined : ITEM_DE_SECCION[seccion];
  const valor = tipo && String(abiertos[tipo] ?? '');
  return { seccion, sub, item: tipo && valor ? { tipo, valor } : null };
}

export function claveDeItem(item: ItemDeNavegacion | null | undefined): string {
  if (!item) return '';
  const { tipo, valor } = item;
  return `${tipo}:${tipo === 'entidad' ? valor.toLowerCase() : valor}`;
}

export function mismaNavegacion(
  a: EstadoDeNavegacion | null | undefined,
  b: EstadoDeNavegacion | null | undefined,
): boolean {
  if (!a || !b) return false;
  return a.seccion === b.seccion && a.sub === b.sub && claveDeItem(a.item) === claveDeItem(b.item);
}

/** The query of a state; what isn't about navigation stays in it. */
export function escribirNavegacion(
  { seccion, sub, item }: EstadoDeNavegacion,
  query: string,
): string {
  const params = new URLSearchParams(query);
  for (const clave of CLAVES_DE_NAVEGACION) params.delete(clave);
  if (item || seccion !== 'dailynotes') params.set('tab', seccion);
  if (item) params.set(item.tipo, item.valor);
  if (sub) params.set('sub', sub);
  return comoQuery(params);
}

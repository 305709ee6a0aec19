import type { RowId } from '../../backend/events';
import type { NavItem, OpenItem } from '../../backend/windowEvents';
import type { DocumentFile } from '../../records/document';
import type { PedidoDeAtlas, Seccion, SubDeStatus, VistaDeAtlas } from '../types';
import { claveDeItem, estadoDeNavegacion, type ItemsAbiertos, leerNavegacion } from './state';

/** Where the screen is, what its sections have open, and what they have been asked to open. */
export interface Lugar {
  seccion: Seccion;
  pulseSubtab: SubDeStatus;
  /** As the atlas last told it. */
  vista: VistaDeAtlas;
  /** What it was asked for and hasn't told yet. */
  vistaPedida: VistaDeAtlas | null;
  atlasPedido: PedidoDeAtlas | null;
  abiertos: ItemsAbiertos;
  objetivos: Objetivos;
}

/** Each stays until its section reports that it has taken it. */
export interface Objetivos {
  recap?: RowId;
  recapTab?: string | null;
  doc?: RowId;
  archivo?: DocumentFile;
  artefacto?: RowId;
  canvas?: RowId;
  clip?: RowId;
  /** The name of an entity of the atlas. */
  entidad?: string;
  dia?: string;
  /** A new `nonce` makes a repeated wish a new one. */
  calendario?: { ts: number; nonce: number };
  digest?: { id: string; ws: string | null };
}

/** The section that the address names is there from the first frame on. */
export function lugarInicial(query: string): Lugar {
  const { seccion, sub } = leerNavegacion(query);
  const lugar: Lugar = {
    seccion,
    pulseSubtab: 'atlas',
    vista: 'atlas',
    vistaPedida: null,
    atlasPedido: null,
    abiertos: {},
    objetivos: {},
  };
  return sub ? irASeccion(lugar, seccion, sub) : lugar;
}

export const vistaActual = ({ vista, vistaPedida }: Lugar): VistaDeAtlas => vistaPedida ?? vista;

export const VISTA_DE_PEDIDO = {
  lista: 'atlas',
  yo: 'yo',
  grafo: 'grafo',
  ficha: 'atlas',
} as const;

export function pedirVista(lugar: Lugar, atlasPedido: PedidoDeAtlas): Lugar {
  const there = { ...lugar, atlasPedido, vistaPedida: VISTA_DE_PEDIDO[atlasPedido.que] };
  // In the list nobody is open, whoever was when the atlas was left.
  return atlasPedido.que === 'lista' ? reportar(there, 'entidad', null) : there;
}

/** The atlas always starts with its list, and only then turns to what it was asked for. */
export function conVista(lugar: Lugar, vista: VistaDeAtlas): Lugar {
  const isOnTheWay = vista === 'atlas' && lugar.vistaPedida !== 'atlas';
  return { ...lugar, vista, vistaPedida: isOnTheWay ? lugar.vistaPedida : null };
}

export const estadoDeLugar = (lugar: Lugar) =>
  estadoDeNavegacion(lugar.seccion, lugar.pulseSubtab, vistaActual(lugar), lugar.abiertos);

/** What may be open without an address, and what its section is asked to close then. */
const SIN_DIRECCION: Partial<Record<Seccion, [OpenItem, NavItem]>> = {
  canvas: ['canvas', 'canvas'],
  docs: ['tab', 'doc'],
};

export function abiertoSinDireccion({ seccion, abiertos }: Lugar): NavItem | null {
  const [reported, closed] = SIN_DIRECCION[seccion] ?? [];
  return reported && closed && abiertos[reported] ? closed : null;
}

/** Something is open that fills its section where there is little room. */
export const hayAlgoAbierto = (lugar: Lugar): boolean =>
  estadoDeLugar(lugar).item !== null || abiertoSinDireccion(lugar) !== null;

/** Shows a section, with something to open in it or as it is. */
export function ir(lugar: Lugar, seccion: Seccion, objetivos: Objetivos = {}): Lugar {
  const shown = estadoDeLugar(lugar).item?.tipo;
  const abiertos = { ...lugar.abiertos };
  for (const tipo of ['recap', 'doc', 'clip', 'entidad'] as const) {
    const wanted = objetivos[tipo];
    // What the section still has open from before would count as a step of its own.
    if (wanted !== undefined && tipo !== shown && !isSame(tipo, wanted, abiertos[tipo])) {
      abiertos[tipo] = null;
    }
  }
  // They open in a tab of the documents, in place of the document that is open there.
  const { archivo, artefacto } = objetivos;
  if (shown !== 'doc' && (archivo ?? artefacto) !== undefined) abiertos.doc = null;
  return {
    ...lugar,
    seccion,
    abiertos,
    objetivos: { ...lugar.objetivos, ...objetivos },
    // The atlas starts afresh whenever it is shown.
    ...(seccion !== 'status' && { vista: 'atlas', vistaPedida: null, atlasPedido: null }),
  };
}

/** Shows a section, and of "status" the view that an address names with "sub". */
export function irASeccion(lugar: Lugar, seccion: Seccion, sub?: string | null): Lugar {
  const there = ir(lugar, seccion);
  if (seccion !== 'status' || !sub) return there;
  if (sub === 'digest') return { ...there, pulseSubtab: 'momentum' };
  const que = sub === 'yo' || sub === 'grafo' || sub === 'ficha' ? sub : 'lista';
  return pedirVista({ ...there, pulseSubtab: 'atlas' }, { que, n: Date.now() });
}

export function reportar(lugar: Lugar, tipo: OpenItem, valor: RowId | null): Lugar {
  if (String(lugar.abiertos[tipo] ?? '') === String(valor ?? '')) return lugar;
  return { ...lugar, abiertos: { ...lugar.abiertos, [tipo]: valor } };
}

export function consumir(lugar: Lugar, ...claves: (keyof Objetivos)[]): Lugar {
  const objetivos = { ...lugar.objetivos };
  for (const clave of claves) delete objetivos[clave];
  return { ...lugar, objetivos };
}

/** Nothing that is open or asked for in one workspace means anything in another. */
export const enOtroWorkspace = (lugar: Lugar): Lugar => ({ ...lugar, abiertos: {}, objetivos: {} });

function isSame(tipo: NavItem, a: RowId, b: RowId | null | undefined): boolean {
  const clave = (valor: RowId) => claveDeItem({ tipo, valor: String(valor) });
  return b !== null && b !== undefined && clave(a) === clave(b);
}

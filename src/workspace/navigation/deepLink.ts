import type { WindowEvents } from '../../backend/windowEvents';
import { comoQuery, sinClaves } from '../../platform/query';
import { isoDay } from '../../records/days';
import { claveDeItem, leerNavegacion, seccionDe } from './state';
import { abrirCosa, cosaDeQuery, seccionDeCosa } from './things';

/** They open something once; a reload must not open it again. */
const CLAVES_DE_ENLACE = [
  ...['task', 'artifact', 'canvas', 'digest', 'ws', 'reconectar', 'titulo', 'ajustes'],
];

/** When an address names several, the first counts. */
const COSAS_DE_ENLACE = [
  ...(['recap', 'doc', 'task', 'artifact', 'canvas', 'entidad', 'workstream'] as const),
];

const CLAVES_QUE_ABREN = [...COSAS_DE_ENLACE, 'clip', 'digest', 'tab', 'reconectar', 'ajustes'];

export function abreAlgo(query: string): boolean {
  const params = new URLSearchParams(query);
  return CLAVES_QUE_ABREN.some((clave) => params.get(clave));
}

export const sinClavesDeEnlace = (query: string) => sinClaves(query, CLAVES_DE_ENLACE);

/** All that a link asks for once, those of shared things included. */
const CLAVES_DE_UNA_VEZ = [...CLAVES_DE_ENLACE, 'date', 'shared_doc', 'shared_recap'];

/**
 * The query for a page that loads anew without having been asked: with what its link was to open, unless the person
 * has gone elsewhere meanwhile.
 */
export function conEnlace(enlace: string, actual: string): string {
  const [pedido, params] = [new URLSearchParams(enlace), new URLSearchParams(actual)];
  const cosa = cosaDeQuery((clave) => pedido.get(clave), COSAS_DE_ENLACE);
  const [inicio, lugar] = [leerNavegacion(enlace), leerNavegacion(actual)];
  const meta = cosa ? seccionDeCosa(cosa.tipo) : pedido.get('digest') && 'status';
  const isThere = lugar.seccion === inicio.seccion || lugar.seccion === meta;
  const isOtherItem = lugar.item !== null && claveDeItem(lugar.item) !== claveDeItem(inicio.item);
  if (!isThere || isOtherItem) return actual;
  for (const clave of CLAVES_DE_UNA_VEZ) {
    const valor = pedido.get(clave);
    if (valor) params.set(clave, valor);
  }
  return comoQuery(params);
}

export type Pedido = WindowEvents['qv:abrir-en-workspace'];

export const espacioDeEnlace = (query: string) => new URLSearchParams(query).get('ws') || null;

/** What the address asks to open when the screen starts, and in which workspace. */
export function leerEnlaceProfundo(query: string): Pedido | null {
  const params = new URLSearchParams(query);
  const get = (clave: string) => params.get(clave) || null;
  const ws = espacioDeEnlace(query);
  const [evento, detail] = aAbrir(get, ws) ?? [];
  return evento ? { ws, evento, detail } : null;
}

/** The first that applies. */
function aAbrir(
  get: (clave: string) => string | null,
  ws: string | null,
): readonly [evento: keyof WindowEvents, detail: unknown] | null {
  const [clip, reconectar] = [get('clip'), get('reconectar')];
  if (get('digest')) return ['qv:open-digest', { id: get('digest'), ws }];
  if (clip) return abrirCosa('clip', clip);
  if (reconectar) return ['qv:open-workspace-settings', vistaDeAjustes(reconectar)];
  if (get('ajustes') === 'digest') return ['qv:open-workspace-settings', { tab: 'momentum' }];
  const cosa = cosaDeQuery(get, COSAS_DE_ENLACE);
  if (cosa) return abrirCosa(cosa.tipo, cosa.valor);
  return aSeccion(get('tab'), get('date') ?? '');
}

function aSeccion(tab: string | null, date: string): [keyof WindowEvents, unknown] | null {
  const ts = fechaDeEnlace(date);
  if (tab === 'calendar' && ts) return ['qv:goto-calendar', { ts }];
  if (tab === 'dailynotes' && DAY.test(date)) return ['qv:open-daily', { date }];
  const seccion = seccionDe(tab);
  return seccion ? ['qv:ir-a-seccion', { seccion }] : null;
}

const DAY = /^\d{4}-\d{2}-\d{2}$/;

/** Nine in the morning of a day, in local time. */
export function fechaDeEnlace(date: string): number | null {
  const time = new Date(`${date}T09:00:00`);
  return DAY.test(date) && isoDay(time) === date ? time.getTime() : null;
}

/** Where the settings have the connection that lapsed. */
export const vistaDeAjustes = (conexion: string) =>
  conexion === 'calendario' ? { tab: 'calendar-sync' } : { tab: 'integrations', view: conexion };

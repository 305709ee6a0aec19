import { publicarVinculo, vinculoDeQuery } from '../../backend/messagingLink';
import { APP_SCHEME, PRODUCT_WEB_DOMAINS } from '../../platform/deployment';
import {
  accionRapida,
  type ClaseAbierta,
  type Filtro,
  type IntencionDeNavegacion,
  type Pestana,
  publicarIntencion,
} from './intents';

const PESTANAS_DE_WIDGET = ['daily', 'tasks', 'docs', 'momentum'] as const;

const PESTANAS_POR_ALIAS: Partial<Record<string, Pestana>> = {
  dailynotes: 'daily',
  daily: 'daily',
  status: 'momentum',
  momentum: 'momentum',
  docs: 'docs',
  files: 'docs',
  canvas: 'docs',
  transcriber: 'docs',
  clips: 'docs',
  calendar: 'calendar',
  tasks: 'tasks',
};

const FILTROS_POR_ALIAS: Partial<Record<string, Filtro>> = {
  transcriber: 'recap',
  canvas: 'canvas',
  files: 'file',
  clips: 'clip',
};

/** The first that an address names is opened. */
const APERTURAS_POR_PARAMETRO: readonly ClaseAbierta[] = [
  ...(['recap', 'doc', 'canvas', 'clip', 'artifact', 'task'] as const),
];

const DAY = /^\d{4}-\d{2}-\d{2}$/;

/** The addresses of the phone's widgets; answers whether it was one. */
export function abrirUrlDeWidget(text: string): boolean {
  const url = URL.parse(text);
  if (!url || placeOf(url) !== 'widget') return false;
  const action = accionRapida(url.searchParams.get('action'));
  const snooze = url.searchParams.get('posponer');
  const wanted = url.searchParams.get('tab')?.toLowerCase();
  const tab = PESTANAS_DE_WIDGET.find((name) => name === wanted) ?? 'daily';
  publicarIntencion(action ? { action } : snooze ? { snooze } : { tab });
  return true;
}

/** An address that opens the phone app; answers whether it leads into the workspace. */
export function abrirUrlDeLaApp(text: string): boolean {
  const url = URL.parse(text);
  if (!url || !(esUrlDeLaApp(url) || isOwnPage(url))) return false;
  const link = vinculoDeQuery(url.search);
  const { searchParams: params } = url;
  if (!accionRapida(params.get('action')) && !params.get('posponer') && link) publicarVinculo(link);
  else publicarIntencion(intencionDe(params));
  return true;
}

function esUrlDeLaApp(url: URL): boolean {
  return url.protocol === `${APP_SCHEME.toLowerCase()}:` && placeOf(url) === 'workspace';
}

function isOwnPage({ protocol, host, pathname }: URL): boolean {
  const isOwn = host === window.location.host || PRODUCT_WEB_DOMAINS.includes(host);
  return protocol === 'https:' && isOwn && /^\/workspace(\/|$)/.test(pathname);
}

/** The host, or the first part of the path where an address of an own scheme has none. */
const placeOf = ({ host, pathname }: URL): string | undefined =>
  (host || pathname.replace(/^\/+/, '').split('/')[0])?.toLowerCase();

function intencionDe(params: URLSearchParams): IntencionDeNavegacion | null {
  const get = (name: string) => params.get(name) || null;
  const ws = get('ws');
  const action = accionRapida(get('action'));
  if (action) return { action, desdeEnlace: true };
  const snooze = get('posponer');
  if (snooze) return { snooze };
  const digest = get('digest');
  if (digest) return { digest: { id: digest, ws } };
  const reconectar = get('reconectar');
  if (reconectar) return { reconectar, ws };
  const entidad = get('entidad')?.trim();
  if (entidad) return { entidad, ws };

  const kind = APERTURAS_POR_PARAMETRO.find(get);
  if (kind) {
    return { tab: kind === 'task' ? 'tasks' : 'docs', open: { kind, id: get(kind) ?? '' }, ws };
  }
  const alias = get('tab')?.toLowerCase() ?? '';
  const tab = PESTANAS_POR_ALIAS[alias];
  if (!tab) return params.size === 0 ? { tab: 'daily' } : null;
  const date = get('date');
  const filtro = FILTROS_POR_ALIAS[alias];
  const hasDays = tab === 'daily' || tab === 'calendar';
  return {
    tab,
    ws,
    ...(hasDays && date && DAY.test(date) ? { date } : {}),
    ...(filtro ? { filtro } : {}),
  };
}

import { useEffect, useEffectEvent } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { closeOverlays } from '../../ui/overlays';
import { leerEnlaceProfundo, type Pedido, vistaDeAjustes } from '../navigation/deepLink';
import {
  type AccionRapida,
  type IntencionDeNavegacion,
  suscribirIntenciones,
  tomarIntencionPendiente,
} from '../navigation/intents';
import { enSuEspacio } from '../navigation/itemWorkspace';
import { escucharAlTelefono } from '../navigation/phoneSources';
import type { Pantalla } from './usePantalla';

type Acciones = Record<AccionRapida, (desdeEnlace: boolean) => void>;

export const accionesRapidas = ({
  abrir,
  dialogos,
  grabador,
}: Pick<Pantalla, 'abrir' | 'dialogos' | 'grabador'>): Acciones => ({
  recap: (desdeEnlace) => grabador.grabar({ autoStart: !desdeEnlace }),
  'new-task': () => abrir.nuevaTarea(),
  // A camera opens only where somebody has just pressed something.
  'photo-doc': () => abrir.seccion('docs'),
  dictado: () => dialogos.mostrar('dictado', true),
});

/** Goes where a widget, a quick action, a link or a tapped notice leads, without loading the page anew. */
export function useIntenciones({ abrir, dialogos, grabador }: Pantalla): void {
  const hacer = accionesRapidas({ abrir, dialogos, grabador });
  const tomar = useEffectEvent(() => {
    const intent = tomarIntencionPendiente();
    if (!intent) return;
    dialogos.cerrarTodos();
    if ('action' in intent) hacer[intent.action](intent.desdeEnlace === true);
    else if ('snooze' in intent) {
      dialogos.mostrar('posponer', { id: intent.snooze, texto: intent.texto ?? '' });
    } else void pedir(pedidoDe(intent));
  });
  useWindowEvents({ 'qv:abrir-enlace': ({ url }) => seguir(url) });
  useEffect(() => {
    tomar();
    const stops = [suscribirIntenciones(() => tomar()), escucharAlTelefono(), escucharAlWorker()];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
}

async function pedir(pedido: Pedido | null) {
  if (pedido) sendWindowEvent('qv:abrir-en-workspace', await enSuEspacio(pedido));
}

function seguir(url: string): void {
  closeOverlays();
  const { href, search } = new URL(url, window.location.href);
  const pedido = leerEnlaceProfundo(search);
  if (pedido) void pedir(pedido);
  // What is shared opens over whatever section there is.
  else sendWindowEvent('qv-deep-link', href);
}

/** A click on a push message reaches the open page as an address. */
function escucharAlWorker(): () => void {
  const worker = 'serviceWorker' in navigator ? navigator.serviceWorker : null;
  const listener = ({ data, ports }: MessageEvent<{ abrir?: string } | null>) => {
    if (typeof data?.abrir !== 'string') return;
    ports[0]?.postMessage(true);
    seguir(data.abrir);
  };
  worker?.addEventListener('message', listener);
  worker?.startMessages();
  return () => worker?.removeEventListener('message', listener);
}

const SECCIONES = {
  daily: 'dailynotes',
  tasks: 'tasks',
  docs: 'docs',
  momentum: 'status',
  calendar: 'calendar',
} as const;

const SECCION_DE_FILTRO = {
  recap: 'transcriber',
  canvas: 'canvas',
  file: 'files',
  clip: 'clips',
} as const;

type Destino = Exclude<IntencionDeNavegacion, { action: AccionRapida } | { snooze: string }>;

function pedidoDe(intent: Destino): Pedido | null {
  if ('digest' in intent) {
    return { ws: intent.digest.ws, evento: 'qv:open-digest', detail: intent.digest };
  }
  const { ws = null } = intent;
  if ('reconectar' in intent) {
    return { ws, evento: 'qv:open-workspace-settings', detail: vistaDeAjustes(intent.reconectar) };
  }
  if ('entidad' in intent) {
    return { ws, evento: 'qv:abrir-en-atlas', detail: { nombre: intent.entidad } };
  }
  const { tab, open, date, filtro } = intent;
  const seccion = filtro ? SECCION_DE_FILTRO[filtro] : SECCIONES[tab];
  const query = new URLSearchParams(
    open ? { [open.kind]: open.id } : { tab: seccion, ...(date ? { date } : {}) },
  );
  const pedido = leerEnlaceProfundo(query.toString());
  return pedido && { ...pedido, ws };
}

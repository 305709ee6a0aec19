import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getUserProfile } from '../../backend/calls/workspaces';
import { eventBus } from '../../backend/events';
import { enterChannel } from '../../backend/pageChannel';
import {
  appALaVista,
  avisarQueSeVe,
  avisosAhoraNo,
  esEscritorio,
  mostrarAvisoDelSistema,
  registrarPush,
  seVeEnAlgunaPestania,
} from '../../backend/push';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useWorkspace } from '../../backend/workspace';
import { IS_NATIVE } from '../../platform/detect';
import { newUuid } from '../../platform/uuid';
import type { NotificationPrefs } from '../../records/profile';
import { useIsPageOpen } from '../../ui/useIsPageOpen';
import {
  AVISOS_POR_PUSH,
  type ClaseDeTarjeta,
  claseDeEvento,
  duracionDe,
  type Espacio,
  estaCallada,
  type Noticia,
  type NotificacionDeUsuario,
  textosDe,
} from './tarjetas';
import { destinoDe, refrescar, ubicarTarjeta } from './ubicar';

const AFTER_PLACING = 2200;
const LISTAS = [
  ...(['workspace:documents:changed', 'workspace:meetings:changed', 'tasks:updated'] as const),
];

/** What the user is told while the application is open: as cards, and by the system while they look elsewhere. */
export function useNotificaciones() {
  const { user, getToken } = useAuth();
  const { userWorkspaces, selectedWorkspaceId, loadUserWorkspaces } = useWorkspace();
  const userId = user?.id;
  const { cards, poner, cambiar, contestar } = useTarjetas();
  const prefs = useRef<NotificationPrefs>({});
  const conPush = useRef(false);
  const resumidosAca = useRef(new Set<string>());
  useWindowEvents({
    'qv:summary-start': ({ meetingId }) => resumidosAca.current.add(String(meetingId)),
  });

  const isPageOpen = useIsPageOpen();
  const registrar = useEffectEvent(() => {
    conPush.current = false;
    const pedirPermiso = !IS_NATIVE && !avisosAhoraNo();
    void registrarPush(getToken(), { pedirPermiso }).then(({ push }) => {
      conPush.current = push;
    });
  });
  useEffect(() => {
    if (userId && isPageOpen) registrar();
  }, [userId, isPageOpen]);

  const alEntrar = useEffectEvent(() => {
    prefs.current = {};
    getUserProfile(getToken()).then(
      (profile) => {
        prefs.current = profile?.notification_prefs ?? {};
      },
      () => {},
    );
  });

  /** The workspaces first: one that is gone has no lists to read. */
  async function leerDeNuevo() {
    await loadUserWorkspaces({ silencioso: true });
    for (const list of LISTAS) eventBus.emit(list, {});
  }

  const oir = useEffectEvent((event: string, noticia: Noticia) => {
    const kind = claseDeEvento(event);
    if (kind) return oirTarjeta(kind, noticia);
    eventBus.emit('notifications:changed', {});
    if (event === 'mail-clip-procesado') refrescar('mailclip', noticia.workspace_id);
    // Something of others is gone, or may be done with it what couldn't be before.
    if (event === 'shares-changed') void leerDeNuevo();
    if (!noticia.aviso?.titulo || yaLoVe(noticia)) return;
    const isLeftToPush =
      AVISOS_POR_PUSH.has(event) && conPush.current && noticia.por_push !== false;
    if (isLeftToPush && !esEscritorio()) return;
    void oirAviso(tarjeta('aviso', noticia));
  });

  /** A recap that is open here, or whose summary this page was waiting for and tells by itself. */
  function yaLoVe({ meeting_id }: Noticia): boolean {
    const id = String(meeting_id);
    const isOpen = new URLSearchParams(window.location.search).get('recap') === id;
    const isAwaited = resumidosAca.current.delete(id);
    return appALaVista() && (isOpen || isAwaited);
  }

  function oirTarjeta(kind: ClaseDeTarjeta, noticia: Noticia) {
    if (estaCallada(kind, prefs.current)) return;
    const card = tarjeta(kind, noticia);
    poner(card);
    if (kind !== 'board') refrescar(kind, noticia.workspace_id);
    eventBus.emit('notifications:changed', {});
    void avisarAfuera(card);
  }

  function tarjeta(kind: ClaseDeTarjeta, noticia: Noticia): NotificacionDeUsuario {
    const isElsewhere =
      kind === 'task' && userWorkspaces.length > 1 && noticia.workspaceId !== selectedWorkspaceId;
    const other = userWorkspaces.find(({ id }) => isElsewhere && id === noticia.workspaceId);
    const own = { kind, deOtroWs: other?.name || null, placing: false, placedIn: null };
    return { ...noticia, id: noticia.id ?? newUuid(), ...own };
  }

  /** A notice that the system can't show waits here for the person to come back. */
  async function oirAviso(card: NotificacionDeUsuario) {
    if (appALaVista() || !(await avisarAfuera(card))) poner(card);
  }

  useEffect(() => {
    if (!userId) return;
    alEntrar();
    const mostrarse = () => seat.show({ a_la_vista: appALaVista() });
    const seat = enterChannel(
      `user-notify-${userId}`,
      {
        hear: (event, payload) => oir(event, Object(payload) as Noticia),
        onJoined(isAgain) {
          mostrarse();
          if (isAgain) eventBus.emit('notifications:changed', {});
        },
      },
      { linger: 0 },
    );
    const stop = avisarQueSeVe(mostrarse);
    return () => {
      seat.leave();
      stop();
    };
  }, [userId]);

  async function ubicarEnWorkspace(card: NotificacionDeUsuario, placedIn: Espacio) {
    cambiar(card.id, { placing: true });
    try {
      await ubicarTarjeta(card, placedIn.id, getToken());
      cambiar(card.id, { placing: false, placedIn });
      contestar(card.id, AFTER_PLACING);
    } catch {
      // The choice stands there for another try.
      cambiar(card.id, { placing: false });
    }
  }
  return { cards, contestar, ubicarEnWorkspace };
}

/** Answers whether the system tells it, or another tab in which the person sees it. */
async function avisarAfuera(card: NotificacionDeUsuario): Promise<boolean> {
  if (await seVeEnAlgunaPestania()) return true;
  const { titulo, cuerpo } = textosDe(card).sistema;
  return mostrarAvisoDelSistema(titulo, cuerpo, destinoDe(card), card.id);
}

const ANSWERED = 'qv-notices-answered';

/** Each card goes by itself after a while, and in every tab once it was answered in one. */
function useTarjetas() {
  const [cards, setCards] = useState<readonly NotificacionDeUsuario[]>([]);
  const quitar = (id: string) => setCards((now) => now.filter((card) => card.id !== id));
  const others = useRef<BroadcastChannel>(null);
  useEffect(() => {
    const channel = new BroadcastChannel(ANSWERED);
    others.current = channel;
    channel.onmessage = ({ data }) => setCards((now) => now.filter((card) => card.id !== data));
    return () => channel.close();
  }, []);
  return {
    cards,
    contestar(id: string, after = 0) {
      others.current?.postMessage(id);
      if (after) setTimeout(() => quitar(id), after);
      else quitar(id);
    },
    poner(card: NotificacionDeUsuario) {
      setCards((now) => [...now.filter(({ id }) => id !== card.id), card]);
      whenSeen(() => setTimeout(() => quitar(card.id), duracionDe(card)));
    },
    cambiar: (id: string, change: Partial<NotificacionDeUsuario>) =>
      setCards((now) => now.map((card) => (card.id === id ? { ...card, ...change } : card))),
  };
}

/** The time of a card that nobody can see hasn't begun. */
function whenSeen(act: () => void): void {
  if (document.visibilityState === 'visible') act();
  else document.addEventListener('visibilitychange', act, { once: true });
}

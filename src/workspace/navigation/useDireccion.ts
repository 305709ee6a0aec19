import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { sendWindowEvent } from '../../backend/windowEvents';
import { closeOnPhoneBack, expectPhoneBack, noteStep } from '../../platform/phoneBack';
import { foldPanelInFront } from '../../ui/kit';
import { closeOverlays, goBackInTopmost } from '../../ui/overlays';
import { type Escritura, ONE_STEP_MS, seguirDireccion } from './address';
import {
  abreAlgo,
  espacioDeEnlace,
  leerEnlaceProfundo,
  type Pedido,
  sinClavesDeEnlace,
} from './deepLink';
import { despachar } from './events';
import { enSuEspacio, espacioDeItem, itemDeEvento, type Numerado } from './itemWorkspace';
import { abiertoSinDireccion, estadoDeLugar, type Lugar } from './place';
import { claveDeItem, escribirNavegacion, leerNavegacion, mismaNavegacion } from './state';
import type { Evento } from './things';

const OWN_PATH = /^\/workspace(\/|$)/;

interface Espacio {
  id: string | null;
  /** Answers whether the person can still go to that workspace. */
  entrar: (id: string) => boolean;
  /** Whether an item is known to be there. */
  tiene: (item: Numerado) => boolean;
}

/** The address doesn't tell the workspace: each step of the history knows its own. */
const espacioDelPaso = (): unknown => window.history.state?.usr?.espacio;

/**
 * Ties the address and the history of the page to what the screen shows. The query is always taken
 * from the page itself: the router tells of a change only once it has found the time to draw it.
 */
export function useDireccion(lugar: Lugar, espacio: Espacio) {
  const navigate = useNavigate();
  const location = useLocation();
  // Read before the keys of a link go, because React may start an effect twice.
  const [inicial] = useState(() => window.location.search);
  const [direccion] = useState(() => seguirDireccion(inicial));
  const estado = estadoDeLugar(lugar);

  const mostrar = useEffectEvent(({ query, replace }: Escritura, en = espacio.id) => {
    void navigate({ search: query }, { replace, state: { espacio: en } });
  });

  const sinDireccion = abiertoSinDireccion(lugar);
  const momentos = useRef({ paso: Date.now(), apertura: 0 });
  useEffect(() => {
    if (!sinDireccion) return;
    momentos.current.apertura = Date.now();
    expectPhoneBack();
  }, [sinDireccion]);
  const cerrarLoDeAdelante = useEffectEvent(() => {
    if (goBackInTopmost() || foldPanelInFront()) return true;
    // What was opened from elsewhere leads back there, and not to a list that nobody has seen.
    const { paso, apertura } = momentos.current;
    if (!sinDireccion || apertura < paso + ONE_STEP_MS) return false;
    sendWindowEvent('qv:nav-cerrar-item', { tipo: sinDireccion });
    return true;
  });
  useEffect(() => closeOnPhoneBack(() => cerrarLoDeAdelante()), []);

  const seguir = useEffectEvent(() => {
    if (!OWN_PATH.test(window.location.pathname)) return;
    for (const evento of direccion.leer(window.location.search, estado)) void abrir(evento);
  });
  const isOpen = ({ type, id }: Numerado) =>
    String(lugar.abiertos[type === 'document' ? 'doc' : type]) === String(id);
  /** What has been moved since then is opened where it is now. */
  const abrir = useEffectEvent(async ([evento, detail]: Evento) => {
    const item = itemDeEvento(evento, detail);
    if (!item || isOpen(item) || espacio.tiene(item)) return despachar(evento, detail);
    const paso = window.history.state;
    const en = await espacioDeItem(item);
    if (window.history.state === paso && !llevar(en)) despachar(evento, detail);
  });
  const llevar = useEffectEvent((en: string | null) => {
    if (!en || en === espacio.id || !espacio.entrar(en)) return false;
    mostrar({ query: window.location.search, replace: true }, en);
    return true;
  });
  // At once, so that nothing that the screen still does can write over where Back has led.
  const volver = useEffectEvent(() => {
    const de = espacioDelPaso();
    if (typeof de !== 'string' || !espacio.id || de === espacio.id) return seguir();
    if (espacio.entrar(de)) return;
    // What was open there is out of reach, too.
    const { search } = window.location;
    mostrar({
      query: escribirNavegacion({ ...leerNavegacion(search), item: null }, search),
      replace: true,
    });
  });
  useEffect(() => {
    const onPopState = () => {
      closeOverlays();
      volver();
    };
    window.addEventListener('popstate', onPopState);
    return () => window.removeEventListener('popstate', onPopState);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever else has changed the address.
  useEffect(() => {
    noteStep();
    momentos.current.paso = Date.now();
    seguir();
  }, [location]);

  /** The workspace of the steps so far, and the one that a link still leads into. */
  const pasos = useRef({ en: null as string | null, enlace: espacioDeEnlace(inicial) });
  const cambiarDeEspacio = useEffectEvent(() => {
    const { search } = window.location;
    const { en, enlace } = pasos.current;
    if (!espacio.id || espacio.id === en) return;
    pasos.current = { en: espacio.id, enlace: en ? null : enlace };
    // Back to a page that has been left, which may have been in another workspace than the last one.
    const de = espacioDelPaso();
    if (!en && !enlace && typeof de === 'string' && de !== espacio.id && espacio.entrar(de)) return;
    if (!en || espacio.id === enlace) return mostrar({ query: search, replace: true });
    if (de !== espacio.id) return mostrar(direccion.empezar(estado, search));
    // Back has led here, and nothing is open yet.
    direccion.conocer(escribirNavegacion(estado, search));
    seguir();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another workspace is shown.
  useEffect(() => cambiarDeEspacio(), [espacio.id]);

  const escribir = useEffectEvent(() => {
    const recapPendiente = lugar.objetivos.recap !== undefined;
    const entries = direccion.escribir(estado, window.location.search, recapPendiente);
    for (const entry of entries) mostrar(entry);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another state is shown.
  useEffect(() => escribir(), [estado.seccion, estado.sub, claveDeItem(estado.item)]);

  useEnlaceProfundo(inicial, {
    mostrar(query) {
      direccion.conocer(query);
      mostrar({ query, replace: true });
    },
    abrir(pedido) {
      pasos.current.enlace = pedido.ws;
      despachar('qv:abrir-en-workspace', pedido);
    },
  });
  return direccion;
}

interface Enlace {
  mostrar: (query: string) => void;
  abrir: (pedido: Pedido) => void;
}

/** Opens, once, what the address asked for when the screen started. */
function useEnlaceProfundo(inicial: string, { mostrar, abrir }: Enlace) {
  /** A page that is loaded anew shows what it showed before, wherever that belongs. */
  const [isReload] = useState(() => typeof espacioDelPaso() === 'string');
  const quitarClaves = useEffectEvent(() => {
    const query = window.location.search;
    const rest = sinClavesDeEnlace(query);
    if (rest !== query) mostrar(rest);
  });
  const abrirPedido = useEffectEvent(async () => {
    const pedido = leerEnlaceProfundo(inicial);
    if (!pedido) return;
    const found = isReload ? pedido : await enSuEspacio(pedido);
    const [asked, now] = [inicial, window.location.search].map(leerNavegacion);
    if (mismaNavegacion(asked, now)) abrir(found);
  });
  useEffect(() => {
    if (!abreAlgo(inicial)) return;
    quitarClaves();
    const timer = setTimeout(() => abrirPedido());
    return () => clearTimeout(timer);
  }, [inicial]);
}

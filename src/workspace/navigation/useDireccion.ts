import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { type Escritura, seguirDireccion } from './address';
import { abreAlgo, espacioDeEnlace, leerEnlaceProfundo, sinClavesDeEnlace } from './deepLink';
import { despachar } from './events';
import { estadoDeLugar, type Lugar } from './place';
import { claveDeItem, escribirNavegacion, leerNavegacion } from './state';

const OWN_PATH = /^\/workspace(\/|$)/;

interface Espacio {
  id: string | null;
  /** Answers whether the person can still go to that workspace. */
  entrar: (id: string) => boolean;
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

  const mostrar = useEffectEvent(({ query, replace }: Escritura) => {
    void navigate({ search: query }, { replace, state: { espacio: espacio.id } });
  });

  const seguir = useEffectEvent(() => {
    if (!OWN_PATH.test(window.location.pathname)) return;
    const eventos = direccion.leer(window.location.search, estado);
    for (const [evento, detail] of eventos) despachar(evento, detail);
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
    const onPopState = () => volver();
    window.addEventListener('popstate', onPopState);
    return () => window.removeEventListener('popstate', onPopState);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever else has changed the address.
  useEffect(() => seguir(), [location]);

  /** The workspace of the steps so far, and the one that a link still leads into. */
  const pasos = useRef({ en: null as string | null, enlace: espacioDeEnlace(inicial) });
  const cambiarDeEspacio = useEffectEvent(() => {
    const { search } = window.location;
    const { en, enlace } = pasos.current;
    if (!espacio.id || espacio.id === en) return;
    pasos.current = { en: espacio.id, enlace: en ? null : enlace };
    if (!en || espacio.id === enlace) return mostrar({ query: search, replace: true });
    if (espacioDelPaso() !== espacio.id) return mostrar(direccion.empezar(estado, search));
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

  useEnlaceProfundo(inicial, (query) => {
    direccion.conocer(query);
    mostrar({ query, replace: true });
  });
  return direccion;
}

/** Opens, once, what the address asked for when the screen started. */
function useEnlaceProfundo(inicial: string, mostrar: (query: string) => void) {
  const quitarClaves = useEffectEvent(() => {
    const query = window.location.search;
    const rest = sinClavesDeEnlace(query);
    if (rest !== query) mostrar(rest);
  });
  useEffect(() => {
    if (!abreAlgo(inicial)) return;
    quitarClaves();
    const pedido = leerEnlaceProfundo(inicial);
    const timer = setTimeout(() => pedido && despachar('qv:abrir-en-workspace', pedido));
    return () => clearTimeout(timer);
  }, [inicial]);
}

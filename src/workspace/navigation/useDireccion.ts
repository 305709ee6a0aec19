import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { type Escritura, seguirDireccion } from './address';
import { abreAlgo, leerEnlaceProfundo, sinClavesDeEnlace } from './deepLink';
import { despachar } from './events';
import { estadoDeLugar, type Lugar } from './place';
import { claveDeItem } from './state';

const OWN_PATH = /^\/workspace(\/|$)/;

/**
 * Ties the address and the history of the page to what the screen shows. The query is always taken
 * from the page itself: the router tells of a change only once it has found the time to draw it.
 */
export function useDireccion(lugar: Lugar) {
  const navigate = useNavigate();
  const location = useLocation();
  const [direccion] = useState(() => seguirDireccion(window.location.search));
  const estado = estadoDeLugar(lugar);

  const mostrar = useEffectEvent(({ query, replace }: Escritura) => {
    void navigate({ search: query }, { replace });
  });

  const seguir = useEffectEvent(() => {
    if (!OWN_PATH.test(window.location.pathname)) return;
    const eventos = direccion.leer(window.location.search, estado);
    for (const [evento, detail] of eventos) despachar(evento, detail);
  });
  // At once, so that nothing that the screen still does can write over where Back has led.
  useEffect(() => {
    const onPopState = () => seguir();
    window.addEventListener('popstate', onPopState);
    return () => window.removeEventListener('popstate', onPopState);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever else has changed the address.
  useEffect(() => seguir(), [location]);

  const escribir = useEffectEvent(() => {
    const recapPendiente = lugar.objetivos.recap !== undefined;
    const entries = direccion.escribir(estado, window.location.search, recapPendiente);
    for (const entry of entries) mostrar(entry);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another state is shown.
  useEffect(() => escribir(), [estado.seccion, estado.sub, claveDeItem(estado.item)]);

  useEnlaceProfundo((query) => {
    direccion.conocer(query);
    mostrar({ query, replace: true });
  });
  return direccion;
}

/** Opens, once, what the address asked for when the screen started. */
function useEnlaceProfundo(mostrar: (query: string) => void) {
  // Read before the keys go, because React may start an effect twice.
  const [inicial] = useState(() => window.location.search);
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

import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useState } from 'react';
import { useFlags } from '../../backend/flags';
import { useAccountFlags } from '../../backend/session';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';
import { buscarNombres, juntar, type Resultado } from './buscar';
import { filasDeCrear } from './crear';
import { indexar } from './indice';
import { ajustes, seccionesDePantalla } from './irA';
import { nombresDe } from './nombres';
import { recientes, vistosEn } from './recientes';
import { buscarEnTextos, seccionesDeTextos } from './textos';

interface Busqueda {
  query: string;
  workspaceId: string | null;
  getToken: () => string | null;
}

/** Texts are only searched for what says something. */
const SHORTEST = 2;
const NOTHING: Resultado = { texto: '', secciones: [], crear: [], crearPrimero: false };

/**
 * Finds by name at once, because all names are here, and asks the server what the texts hold: its
 * answer only adds to the end of the list. As long as it alone can tell whether there is anything,
 * the former result stays, and `firme` is false.
 */
export function useBusqueda({ query, workspaceId, getToken }: Busqueda) {
  const texto = query.trim();
  const id = workspaceId ?? '';
  const names = useQuery({ ...nombresDe(id, getToken), enabled: id !== '' });
  const texts = useQuery({
    queryKey: ['palette-search', id, texto],
    queryFn: () => buscarEnTextos(id, texto, getToken()),
    enabled: id !== '' && texto.length >= SHORTEST,
    placeholderData: keepPreviousData,
    staleTime: 0,
    gcTime: 0,
    retry: false,
  });

  const { isLoadingError } = names;
  useEffect(() => {
    if (isLoadingError) mostrarError(traducir('No pudimos buscar en el workspace.'));
  }, [isLoadingError]);

  const mayWrite = useMayIn(workspaceId, 'write');
  const flags = useFlags();
  const { ve_inicio: veWorkstreams } = useAccountFlags();
  const pantalla = useMemo(() => seccionesDePantalla(flags, veWorkstreams), [flags, veWorkstreams]);
  const mayAdminister = useMayIn(workspaceId, 'administer');
  const dialogos = useMemo(() => ajustes(mayAdminister), [mayAdminister]);
  const indice = useMemo(() => names.data && indexar(names.data), [names.data]);

  const porNombre = useMemo(
    () => buscarNombres([...(indice?.secciones ?? []), pantalla, dialogos], texto),
    [indice, pantalla, dialogos, texto],
  );

  const { data: respuesta, isError: callan } = texts;
  const hayQuePreguntar = texto.length >= SHORTEST && !callan;
  const [ultimo, setUltimo] = useState(NOTHING);
  /** Who goes on typing where nothing was found won't find anything either. */
  const sigueSinNada =
    ultimo.crearPrimero && ultimo.texto.length >= SHORTEST && texto.startsWith(ultimo.texto);
  const sabe = !hayQuePreguntar || respuesta?.query === texto || sigueSinNada;

  const [vistos] = useState(() => vistosEn(id));
  const alAbrir = useMemo(
    (): Resultado =>
      names.data && indice
        ? { ...NOTHING, secciones: recientes(names.data, vistos, indice.carpeta) }
        : NOTHING,
    [names.data, indice, vistos],
  );

  const nuevo = useMemo((): Resultado | null => {
    if (!texto) return alAbrir;
    if (!(indice || isLoadingError)) return NOTHING;
    const porTexto =
      respuesta && hayQuePreguntar ? seccionesDeTextos(respuesta, texto, indice) : [];
    const secciones = juntar(porNombre, porTexto);
    const crear = mayWrite ? filasDeCrear(texto, indice?.entidades) : [];
    if (secciones.length > 0) return { texto, secciones, crear, crearPrimero: false };
    if (!sabe) return null;
    return { texto, secciones, crear, crearPrimero: !callan && !isLoadingError };
  }, [
    texto,
    alAbrir,
    indice,
    isLoadingError,
    porNombre,
    respuesta,
    hayQuePreguntar,
    sabe,
    callan,
    mayWrite,
  ]);

  if (nuevo && nuevo !== ultimo) setUltimo(nuevo);

  return {
    loading: names.isLoading,
    buscando: hayQuePreguntar && respuesta?.query !== texto,
    resultado: nuevo ?? ultimo,
    firme: nuevo !== null,
  };
}

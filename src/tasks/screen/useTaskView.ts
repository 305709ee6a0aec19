import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { writeText } from '../../platform/storage';
import {
  type ColsCfg,
  DIMENSION_DE_VISTA,
  type EstadosDeTablero,
  esRecibido,
  type LayoutDeTareas,
  layoutDeVista,
  normalizarColumnas,
  type Recorte,
  type Subnivel,
  type Tablero,
  type VistaDeTareas,
} from '../../records/board';
import { guardarTableroActivo, leerTableroActivo } from '../boards/stored';
import { estadosDeFiltros, type Filtros, filtrosDeEstados, SIN_FILTROS } from '../model/filters';
import { subgrupoEfectivo } from '../model/vocabulary';
import { moveColumn, orderColumns } from './columnOrder';
import {
  type EstadosExtra,
  type GustosDelEquipo,
  guardarGustos,
  guardarPreferencias,
  type LayoutElegido,
  leerGustos,
  leerPreferencias,
  type PreferenciasDeVista,
} from './preferences';
import type { SincroniaDeVista } from './useTaskViewPrefs';

/** The screen in the form in which a board is saved. */
export type PantallaComoTablero = Pick<
  Tablero,
  'vista' | 'layout' | 'subgrupo' | 'fila' | 'recorte' | 'columnas' | 'estados'
>;

/** What the screen shows of the tasks, and how; with the ways to change that. */
export interface TaskView {
  vista: VistaDeTareas;
  layout: LayoutDeTareas;
  /** In place of a list, a card for each group. */
  enTarjetas: boolean;
  /** How another view would show its tasks. */
  layoutDe: (vista: VistaDeTareas) => LayoutDeTareas;
  /** Also leaves the group that was open, and the open board with all that it had set. */
  elegirVista: (vista: VistaDeTareas, layout?: LayoutDeTareas) => void;
  /** Leaves the open board, but as it looks. */
  elegirLayout: (layout: LayoutElegido) => void;

  filtros: Filtros;
  filtrar: (cambio: Partial<Filtros>) => void;
  limpiarFiltros: () => void;
  /** Of all tasks, whatever was chosen before: for as long as that is searched for, closed and put off ones show, too. */
  buscarEnTodas: (texto: string) => void;
  /** What a board opens with, and nothing else. */
  aplicarEstados: (estados: EstadosDeTablero) => void;

  /** The columns that the status view shows besides "pending" and "wip". */
  columnasDeEstado: EstadosExtra;
  /** Adds those tasks to a list, or their column to the status view. */
  alternarExtra: (estado: keyof EstadosExtra) => void;

  /** By what the rows of the timeline are split. */
  subgrupo: Subnivel;
  elegirSubgrupo: (subgrupo: Subnivel) => void;
  /** The one entity whose tasks the status view shows. */
  recorte: Recorte | null;
  recortar: (recorte: Recorte | null) => void;
  /** The one row that the timeline shows. */
  fila: Tablero['fila'];
  elegirFila: (fila: Tablero['fila']) => void;
  /** Where the toolbar leaves room for the choice of that row. */
  ranura: HTMLElement | null;
  ponerRanura: (place: HTMLElement | null) => void;
  /** The group that is shown by itself, by its id. */
  grupo: string | null;
  abrirGrupo: (grupo: string | null) => void;
  /** The folded sections of a list, for as long as the screen is there. */
  estaPlegada: (seccion: string) => boolean;
  plegar: (seccion: string, folded: boolean) => void;

  /** The columns of the present view. */
  columnas: ColsCfg;
  elegirColumnas: (columnas: ColsCfg) => void;
  fijarColumna: (id: number | string) => void;
  ordenar: <Column extends { id: number | string }>(columns: readonly Column[]) => Column[];
  moverColumna: (ids: readonly (number | string)[], dragged: string, target: string) => void;

  /** The id of the open board, an own one or one that is shared with the user. */
  tableroId: string | null;
  /** The board that was left for another layout, until something else is chosen. */
  tableroDejado: string | null;
  /**
   * Takes the screen to a board, or out of the one that is open. One that was left open (`sigue`) has the
   * columns that were chosen since, saved in it or not.
   */
  aplicarTablero: (tablero: Tablero | null, options?: { sigue?: boolean }) => void;
  pantalla: () => PantallaComoTablero;
}

interface Options {
  workspaceId: string;
  /** Null where it shows one project or workstream, and has preferences of its own. */
  sincronia: SincroniaDeVista | null;
}

/** For one workspace: another one has a screen of its own. */
export function useTaskView({ workspaceId, sincronia }: Options): TaskView {
  const isScoped = sincronia === null;
  const [preferencias, setPreferencias] = useState(() => leerPreferencias(workspaceId, isScoped));
  const [gustos, setGustos] = useState(() => leerGustos(isScoped));
  const [filtros, setFiltros] = useState<Filtros>(() => ({ ...SIN_FILTROS, ...gustos.ver }));
  const [fila, setFila] = useState<Tablero['fila']>(null);
  /** Whether closed tasks show has been settled, by hand or by a board. */
  const [cerradasElegidas, setCerradasElegidas] = useState(false);
  const [buscado, setBuscado] = useState<string | null>(null);
  const [ranura, ponerRanura] = useState<HTMLElement | null>(null);
  const [grupo, setGrupo] = useState<string | null>(null);
  const [plegadas, setPlegadas] = useState<readonly string[]>([]);
  const [tableroId, setTableroId] = useState(() =>
    isScoped ? null : leerTableroActivo(workspaceId),
  );
  const [tableroDejado, dejar] = useState<string | null>(null);
  /** The columns of a board that somebody else shares: they don't become the user's own. */
  const [prestadas, setPrestadas] = useState<ColsCfg | null>(null);
  const [tour, setTour] = useState(false);
  const reread = useEffectEvent(() => {
    setPreferencias(leerPreferencias(workspaceId, isScoped));
    setTableroId(leerTableroActivo(workspaceId));
  });
  useEffect(() => sincronia?.alRecibir(() => reread()), [sincronia]);

  const vista = tour ? 'status' : preferencias.viewMode;
  const layoutDe = (other: VistaDeTareas) => layoutDeVista(other, preferencias.viewLayouts[other]);
  const layout = tour ? 'trello' : layoutDe(vista);
  const enTarjetas =
    DIMENSION_DE_VISTA[vista] !== null && preferencias.viewLayouts[vista] === 'tarjetas';
  useWindowEvents({ 'qv:tasks-set-view': (wanted) => setTour(wanted === 'status') });

  // Of a single row one wants the whole story, unless somebody has chosen otherwise.
  const isStory = layout === 'timeline' && fila !== null && !cerradasElegidas;
  const isOfAll = buscado !== null && buscado === filtros.texto;
  const mostrados = useMemo(
    () => ({
      ...filtros,
      ...((isStory || isOfAll) && { hechas: true, canceladas: true }),
      ...(isOfAll && { backlog: true }),
    }),
    [filtros, isStory, isOfAll],
  );

  const cambiarPreferencias = (cambio: Partial<PreferenciasDeVista>) => {
    setPreferencias((before) => ({ ...before, ...cambio }));
    guardarPreferencias(workspaceId, isScoped, cambio);
    sincronia?.cambio(...(Object.keys(cambio) as (keyof PreferenciasDeVista)[]));
  };
  const activar = (id: string | null) => {
    if (id === tableroId) return;
    setTableroId(id);
    guardarTableroActivo(workspaceId, id);
    sincronia?.cambio('tableroActivo');
  };
  const cambiarGustos = (cambio: Partial<GustosDelEquipo>, stored = true) => {
    setGustos((before) => ({ ...before, ...cambio }));
    if (stored) guardarGustos(isScoped, cambio);
  };
  const filtrar = (cambio: Partial<Filtros>) => {
    const isChoice = 'hechas' in cambio || 'canceladas' in cambio;
    if (isChoice) setCerradasElegidas(true);
    if (isChoice || 'backlog' in cambio) setBuscado(null);
    const next = { ...(isChoice && isStory ? mostrados : filtros), ...cambio };
    setFiltros(next);
    const { backlog, hechas, canceladas } = next;
    // While a board is open its own choices hold.
    if (!tableroId) guardarGustos(isScoped, { ver: { backlog, hechas, canceladas } });
  };
  const withLayout = (chosen: VistaDeTareas, next: LayoutElegido) => ({
    viewLayouts: { ...preferencias.viewLayouts, [chosen]: next },
  });
  const salir = (dejado: string | null = null) => {
    activar(null);
    dejar(dejado);
    setPrestadas(null);
    setFila(null);
    setCerradasElegidas(false);
  };
  /** What a board opened with goes with it. */
  const volverALoPropio = () => {
    if (tableroId === null) return;
    const own = leerGustos(isScoped);
    setGustos(own);
    setFiltros({ ...SIN_FILTROS, ...own.ver, texto: filtros.texto });
  };

  const orderKey = `${workspaceId}:${vista}`;
  const order = preferencias.colOrder[orderKey];
  const columnas = useMemo(
    () => prestadas ?? normalizarColumnas(preferencias.colsCfg[vista]),
    [prestadas, preferencias.colsCfg, vista],
  );
  const elegirColumnas = (next: ColsCfg) => {
    if (prestadas) setPrestadas(next);
    else cambiarPreferencias({ colsCfg: { ...preferencias.colsCfg, [vista]: next } });
  };
  const aplicarEstados = (estados: EstadosDeTablero) => {
    const { backlog, hechas, canceladas } = estados;
    setFiltros(filtrosDeEstados(estados));
    cambiarGustos({ columnas: { backlog, hechas, canceladas } }, false);
  };
  const subgrupo = subgrupoEfectivo(vista, gustos.subgrupo);

  return {
    vista,
    layout,
    enTarjetas,
    layoutDe,
    elegirVista(next, nextLayout) {
      setTour(false);
      volverALoPropio();
      salir();
      setGrupo(null);
      cambiarPreferencias({ viewMode: next, ...(nextLayout ? withLayout(next, nextLayout) : {}) });
    },
    elegirLayout(next) {
      setTour(false);
      salir(tableroId ?? tableroDejado);
      cambiarPreferencias({ viewMode: vista, ...withLayout(vista, next) });
      if (next === 'trello') writeText('qv_hint_views_done', '1');
    },
    filtros: mostrados,
    filtrar,
    limpiarFiltros: () => filtrar(SIN_FILTROS),
    buscarEnTodas(texto) {
      salir();
      setGrupo(null);
      const own = leerGustos(isScoped);
      setGustos({ ...own, recorte: null });
      setFiltros({ ...SIN_FILTROS, ...own.ver, texto });
      setBuscado(texto);
    },
    aplicarEstados,
    columnasDeEstado: gustos.columnas,
    alternarExtra(estado) {
      if (vista !== 'status') filtrar({ [estado]: !mostrados[estado] });
      else {
        const next = { ...gustos.columnas, [estado]: !gustos.columnas[estado] };
        cambiarGustos({ columnas: next }, tableroId === null);
      }
    },
    subgrupo,
    elegirSubgrupo: (next) => cambiarGustos({ subgrupo: next }),
    recorte: gustos.recorte,
    recortar: (next) => cambiarGustos({ recorte: next }),
    fila,
    elegirFila: setFila,
    ranura,
    ponerRanura,
    grupo,
    abrirGrupo: setGrupo,
    estaPlegada: (seccion) => plegadas.includes(`${vista}-${seccion}`),
    plegar(seccion, folded) {
      const key = `${vista}-${seccion}`;
      setPlegadas((now) => [...now.filter((other) => other !== key), ...(folded ? [key] : [])]);
    },
    columnas,
    elegirColumnas,
    fijarColumna(id) {
      const key = String(id);
      const fixed = columnas.fixed.includes(key)
        ? columnas.fixed.filter((other) => other !== key)
        : [...columnas.fixed, key];
      elegirColumnas({ ...columnas, fixed });
    },
    ordenar: (columns) => orderColumns(columns, order),
    moverColumna(ids, dragged, target) {
      const colOrder = { ...preferencias.colOrder, [orderKey]: moveColumn(ids, dragged, target) };
      cambiarPreferencias({ colOrder });
    },
    tableroId,
    tableroDejado,
    aplicarTablero(tablero, { sigue = false } = {}) {
      if (!tablero) {
        volverALoPropio();
        return salir();
      }
      const isReceived = esRecibido(tablero);
      activar(tablero.id);
      dejar(null);
      setPrestadas(isReceived ? normalizarColumnas(tablero.columnas) : null);
      setGrupo(null);
      setFila(tablero.fila);
      setCerradasElegidas(tablero.fila !== null);
      aplicarEstados(tablero.estados);
      cambiarPreferencias({
        viewMode: tablero.vista,
        ...withLayout(tablero.vista, tablero.layout),
        ...(tablero.columnas && !sigue && !isReceived && DIMENSION_DE_VISTA[tablero.vista]
          ? { colsCfg: { ...preferencias.colsCfg, [tablero.vista]: tablero.columnas } }
          : {}),
      });
      const { subgrupo: next, recorte } = tablero;
      cambiarGustos({ subgrupo: next, recorte }, false);
    },
    pantalla: () => ({
      vista,
      layout,
      subgrupo,
      fila,
      recorte: gustos.recorte,
      columnas,
      estados: { ...estadosDeFiltros(filtros), ...(vista === 'status' ? gustos.columnas : {}) },
    }),
  };
}

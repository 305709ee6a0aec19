/*
 * Draws the entities of the listing and their relations on a canvas, with a bar, a legend and a
 * panel around it. `AtlasGraph` builds the whole graph from the listing, the saved relations and
 * the edges read from the server, then narrows it to `displayed` by the focus. `GraphCanvas`
 * passes both to a view that lives outside React: it is opened once, and effects hand it every
 * later change. Presses on the canvas come back as a selection and a new focus, and the ids on
 * display are reported to the listing.
 */
import { useQuery } from '@tanstack/react-query';
import { Waypoints } from 'lucide-react';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { getAtlasGraphEdges } from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { AtlasGraphEdges } from '../../records/atlas';
import { EstadoVacio, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import { useAtlasActions, useAtlasData, useAtlasHost, useAtlasPlace } from '../contexts';
import { useListing } from '../list/listing';
import styles from './AtlasGraph.module.css';
import { buildAtlasGraph, focusedOn, type AtlasGraph as Graph } from './build';
import { FocusBar } from './FocusBar';
import { GraphLegend } from './GraphLegend';
import { createGraphView } from './graphView';
import { RelationsPanel } from './RelationsPanel';
import { useFocus } from './useFocus';

/**
 * One constant object, so that `graph` isn't built anew on each render while there are no edges
 * yet.
 */
const NONE: AtlasGraphEdges = { wiki: [], semantic: [] };

/** Everybody and everything of the atlas that hangs together, and how. */
export function AtlasGraph() {
  const { workspaceId } = useAtlasHost();
  const { workspaceRelations, estado, recargar } = useAtlasData();
  const { selected } = useAtlasPlace();
  const { shown, typeFilter, setTypeFilter } = useListing();
  const { getToken } = useAuth();
  // With a `staleTime` of 0, edges in the cache are shown at once and read again when the graph is
  // next mounted.
  const {
    data: edges = NONE,
    isPending,
    isError,
    refetch,
  } = useQuery({
    queryKey: ['atlas edges', workspaceId],
    queryFn: () => getAtlasGraphEdges(workspaceId, getToken()),
    staleTime: 0,
  });
  const graph = useMemo(
    () => buildAtlasGraph(shown, workspaceRelations, edges, typeFilter),
    [shown, workspaceRelations, edges, typeFilter],
  );
  // Nodes are looked up by text ids. Without a selection this stays null.
  const selectedId = selected && String(selected.id);
  const [focusId, setFocusId] = useFocus(graph, selectedId);
  const displayed = useMemo(() => focusedOn(graph, focusId), [graph, focusId]);

  // Failure and loading matter only while there is nothing to draw: if the edges fail but saved
  // relations give nodes, the graph is shown with those. Failure is asked first, so it shows even
  // while the other source is still loading.
  if (graph.nodes.length === 0) {
    if (estado === 'fallo' || isError) {
      return (
        <NoSePudoLeer
          grande
          texto={traducir('No se pudo leer el Atlas.')}
          onReintentar={() => {
            // Either source may have failed, so both are read again.
            recargar();
            void refetch();
          }}
        />
      );
    }
    if (estado === 'cargando' || isPending) {
      return (
        <div className={styles.settling}>
          <Spinner label={traducir('Cargando…')} />
        </div>
      );
    }
    return (
      <EstadoVacio
        icon={<Waypoints size={30} strokeWidth={1.5} />}
        title={
          typeFilter
            ? traducir('Ninguna entidad de este tipo tiene relaciones cargadas todavía.')
            : traducir('Todavía no hay relaciones entre entidades para dibujar.')
        }
        action={
          typeFilter && { label: traducir('Mostrar todo'), onClick: () => setTypeFilter(null) }
        }
      />
    );
  }
  return (
    <div className={styles.frame}>
      <div className={styles.stage}>
        <GraphCanvas
          graph={graph}
          displayed={displayed}
          selectedId={selectedId}
          onFocus={setFocusId}
        />
        <FocusBar
          graph={graph}
          displayed={displayed}
          focusId={focusId}
          selectedId={selectedId}
          onFocus={setFocusId}
        />
        <GraphLegend displayed={displayed} edges={edges} />
      </div>
      <RelationsPanel graph={graph} selectedId={selectedId} />
    </div>
  );
}

interface GraphCanvasProps {
  graph: Graph;
  /**
   * The part of `graph` to draw, or `graph` itself; the effects below compare the two by identity.
   */
  displayed: Graph;
  selectedId: string | null;
  onFocus: (id: string) => void;
}

function GraphCanvas({ graph, displayed, selectedId, onFocus }: GraphCanvasProps) {
  const { search, setGraphIds } = useListing();
  const { onSelectEntity } = useAtlasActions();
  const { theme } = useTheme();
  const canvas = useRef<HTMLCanvasElement>(null);
  // State rather than a ref, so that the effects below run again once the view exists.
  const [view, setView] = useState<ReturnType<typeof createGraphView> | null>(null);
  const [isDrawn, setDrawn] = useState(false);
  const look = { graph, selectedId, search, theme };

  // Takes the values of the moment without making them dependencies. Otherwise each keystroke in
  // the search would end the view and open another.
  const open = useEffectEvent((element: HTMLCanvasElement) =>
    createGraphView(element, look, {
      onPress({ id, entity }) {
        onSelectEntity(entity);
        // Also of whom is selected already, whose neighbours may be one of many.
        onFocus(id);
      },
      onDrawn: () => setDrawn(true),
    }),
  );
  useEffect(() => {
    if (!canvas.current) return;
    const opened = open(canvas.current);
    setView(opened);
    // Ends the view when the canvas goes away.
    return opened.end;
  }, []);
  // The second argument is true only for the very same object: an equal copy of `graph` would
  // count as a part of it.
  useEffect(() => view?.show(displayed, displayed === graph), [view, displayed, graph]);
  // Kept apart from `show`, so that a new search, selection or theme repaints without handing over
  // the nodes again.
  useEffect(
    () => view?.paint({ graph, selectedId, search, theme }),
    [view, graph, selectedId, search, theme],
  );
  useEffect(
    () => setGraphIds(new Set(displayed.nodes.map(({ id }) => id))),
    [displayed, setGraphIds],
  );
  // An effect of its own, so that the ids are cleared on leaving the graph and not between one set
  // and the next.
  useEffect(() => () => setGraphIds(null), [setGraphIds]);
  return (
    <>
      <canvas
        ref={canvas}
        role="img"
        aria-label={traducir('Grafo del Atlas')}
        className={styles.canvas}
      />
      {!isDrawn && (
        <div className={styles.settling}>
          <Spinner label={traducir('Cargando…')} />
        </div>
      )}
    </>
  );
}

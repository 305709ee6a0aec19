import {
  type PointerEvent as ReactPointerEvent,
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { getCssZoom } from '../../platform/detect';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import {
  beginConceptDrag,
  type DraggedConcept,
  endDrag,
  ignoreClick,
  rememberDraggedConcept,
  startPointerAutoScroll,
  stopAutoScroll,
} from '../../ui/drag';
import { openOverlay } from '../../ui/overlays';
import {
  type ArrastreDeTimeline,
  ejeDe,
  type Lugar,
  type ModoDeArrastre,
  tramoArrastrado,
} from './drag';
import { lugarBajo } from './places';
import type { Posicion } from './position';
import { sonIguales, type TaskSpan } from './spans';

interface Options {
  grid: RefObject<HTMLDivElement | null>;
  posicion: Posicion;
  /** The task as others can take it. */
  concepto: (task: ScreenTask, colId: string) => DraggedConcept;
  guardar: (arrastre: ArrastreDeTimeline) => unknown;
}

interface Agarre {
  task: ScreenTask;
  modo: ModoDeArrastre;
  base: TaskSpan | null;
  desde: Lugar;
}

/**
 * One thing is dragged at a time, from the press on a bar, an end of it, an empty lane or a name. What
 * is shown meanwhile is what will be stored, and it is drawn before the next picture.
 */
export function useArrastre(options: Options) {
  const [arrastre, setArrastre] = useState<ArrastreDeTimeline | null>(null);
  /** The title that goes with the pointer. */
  const etiqueta = useRef<HTMLDivElement>(null);
  const latest = useRef(options);
  useLayoutEffect(() => {
    latest.current = options;
  });
  const abandon = useRef<() => void>(undefined);
  useEffect(() => () => abandon.current?.(), []);

  const agarrar = useCallback((event: ReactPointerEvent, { task, modo, base, desde }: Agarre) => {
    const { posicion, grid: gridRef } = latest.current;
    const grid = gridRef.current;
    const isFixed = esSoloLectura(task) || (esProvisoria(task) && modo !== 'fila');
    if (!grid || isFixed || event.button !== 0 || !event.isPrimary) return;
    event.stopPropagation();

    const scrolls = event.pointerType === 'touch' && isScrolledFrom(event.target, grid);
    const zoom = getCssZoom();
    const momentAt = (x: number) => posicion.momentoEn(x / zoom);
    const pressed = { moment: momentAt(event.clientX), y: event.clientY, top: grid.scrollTop };
    let pointer = { x: event.clientX, y: event.clientY };
    let state: ArrastreDeTimeline = {
      task,
      modo,
      base,
      desde,
      tramo: base,
      eje: null,
      destino: null,
      soltado: false,
    };
    const show = (change: Partial<ArrastreDeTimeline>) => {
      state = { ...state, ...change };
      flushSync(() => setArrastre(state));
    };

    /** Also after scrolling, which moves the days under a resting pointer. */
    const follow = () => {
      const days = momentAt(pointer.x) - pressed.moment;
      const down = (pointer.y - pressed.y) / zoom + grid.scrollTop - pressed.top;
      if (!state.eje) {
        const eje = ejeDe(modo, days * posicion.px, down);
        if (!eje) return;
        if (scrolls) return end(false);
        if (eje === 'x') startPointerAutoScroll('x');
        else {
          rememberDraggedConcept(latest.current.concepto(task, desde.colId));
          beginConceptDrag(esProvisoria(task) ? 'provisoria' : 'tarea', 'y');
        }
        show({ eje });
      }
      if (state.eje === 'y') {
        const destino = lugarBajo(grid, pointer.x, pointer.y);
        const { colId, grupoId } = state.destino ?? {};
        if (destino?.colId !== colId || destino?.grupoId !== grupoId) show({ destino });
        const [x, y] = [Math.round(pointer.x / zoom) + 14, Math.round(pointer.y / zoom) + 10];
        etiqueta.current?.style.setProperty('transform', `translate(${x}px, ${y}px)`);
      } else if (base) {
        const tramo = tramoArrastrado(modo, base, Math.round(days));
        if (!sonIguales(tramo, state.tramo)) show({ tramo });
      }
    };

    const listening = new AbortController();
    const { signal } = listening;
    const end = (commits: boolean) => {
      listening.abort();
      closeOverlay();
      abandon.current = undefined;
      if (state.eje === 'y') endDrag();
      if (state.eje === 'x') stopAutoScroll();
      if (state.eje) ignoreClick();
      if (!commits || (!state.eje && modo !== 'nuevo')) {
        setArrastre(null);
        return;
      }
      const dropped = { ...state, soltado: true };
      setArrastre(dropped);
      const done = () => setArrastre((now) => (now === dropped ? null : now));
      void Promise.resolve(latest.current.guardar(dropped)).finally(done);
    };
    const isOther = ({ pointerId }: PointerEvent) => pointerId !== event.pointerId;
    const closeOverlay = openOverlay({ inside: [], press: 'pass', onClose: () => end(false) });
    abandon.current = () => end(false);
    const on = (
      type: 'pointermove' | 'pointerup' | 'pointercancel',
      hear: (e: PointerEvent) => void,
    ) => window.addEventListener(type, (e) => isOther(e) || hear(e), { signal });
    on('pointermove', ({ clientX: x, clientY: y }) => {
      pointer = { x, y };
      follow();
    });
    on('pointerup', () => end(true));
    // A finger that turned out to scroll.
    on('pointercancel', () => end(false));
    grid.addEventListener('scroll', follow, { signal });
  }, []);

  return { arrastre, agarrar, etiqueta };
}

/** A finger that moves there scrolls; elsewhere it drags. */
function isScrolledFrom(target: EventTarget, grid: Element): boolean {
  for (
    let at = target instanceof Element ? target : null;
    at && at !== grid;
    at = at.parentElement
  ) {
    if (getComputedStyle(at).touchAction === 'none') return false;
  }
  return true;
}

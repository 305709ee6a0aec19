import { type RefObject, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { useClosedByBack } from '../../ui/kit';
import { Spoken } from '../../ui/Spoken';
import { useTheme } from '../../ui/theme';
import { type Board, useBoard } from '../board/context';
import { mutateElement } from '../board/library';
import {
  editorBehind,
  type NativeAction,
  pressCardsAsShapes,
  replaceCommand,
  restUntilDrawn,
  runNative,
} from '../board/native';
import { useDrops } from '../board/useDrops';
import { useExports } from '../board/useExports';
import { useOwnLayersClosedByBack, useOwnMenu } from '../board/useOwnMenu';
import { useTextInSight } from '../board/useTextInSight';
import { useUpkeep } from '../board/useUpkeep';
import type { AppState, ExcalidrawElement } from '../scene/types';
import { insertTemplate } from '../templates/insertTemplate';
import { TemplatesPanel } from '../templates/TemplatesPanel';
import { PenWidthBar, StickyColorBar } from './bottomBars';
import { CanvasMinimap } from './CanvasMinimap';
import { CanvasPropertyBar, type PopoverId } from './CanvasPropertyBar';
import { CanvasToolbar } from './CanvasToolbar';
import { ConnectionHandles } from './ConnectionHandles';
import {
  type CopiedFormat,
  changeArrows,
  changeSelected,
  changeShapes,
  changeTexts,
  copyFormat,
  toggleLock,
  type Values,
} from './changing';
import { placeBar } from './placeBar';
import type { DrawingPreferences } from './preferences';
import { SizeBadge } from './SizeBadge';
import { type SelectedIds, type SelectionSummary, selectedOf, summaryOf } from './selection';
import { useStickyNotes } from './useStickyNotes';

interface ControlsProps {
  preferences: DrawingPreferences;
  isActive: boolean;
}

type Change = (
  elements: readonly ExcalidrawElement[],
  ids: SelectedIds,
  values: Values,
) => ExcalidrawElement[];

/** What lies over the drawing in place of the component's own bars. */
export function Controls({ preferences, isActive }: ControlsProps) {
  const board = useBoard();
  const { api, container, canEdit, change, notify } = board;
  const [tool, setTool] = useState<string>(() => api.getAppState().activeTool.type);
  const [summary, setSummary] = useState<SelectionSummary | null>(null);
  const [popover, setPopover] = useState<PopoverId | null>(null);
  const [panelAbierto, setPanelAbierto] = useState<'plantillas' | null>(null);
  const [copied, setCopied] = useState<CopiedFormat | null>(null);
  const isMenuOpen = useOwnMenu();
  const bar = useRef<HTMLDivElement>(null);
  const barSize = useRef({ width: 0, height: 0 });
  const seen = useRef('');
  const editor = useCallback(() => editorBehind(api, container), [api, container]);
  useEffect(() => restUntilDrawn(editor()), [editor]);
  useEffect(() => pressCardsAsShapes(editor(), api), [editor, api]);
  const toggleGrid = useEffectEvent(preferences.alternarGrilla);
  const toggleSnapping = useEffectEvent(preferences.alternarIman);
  useEffect(() => {
    // As the buttons of the toolbar, which show it.
    const commands = { gridMode: () => toggleGrid(), objectsSnapMode: () => toggleSnapping() };
    for (const [name, toggle] of Object.entries(commands)) {
      replaceCommand(editor(), name, () => () => {
        toggle();
        return false;
      });
    }
  }, [editor]);
  const [stickyArmado, setStickyArmado] = useStickyNotes(editor, preferences.colorSticky);

  const place = useCallback(() => {
    if (!bar.current) return;
    const elements = selectedOf(api.getSceneElements(), api.getAppState().selectedElementIds);
    if (elements.length > 0) placeBar(bar.current, barSize.current, board, elements);
  }, [api, board]);

  const follow = useEffectEvent((elements: readonly ExcalidrawElement[], state: AppState) => {
    if (state.activeTool.type !== tool) setTool(state.activeTool.type);
    if (!canEdit) return;
    const key = Object.keys(state.selectedElementIds).sort().join();
    if (key !== seen.current) {
      seen.current = key;
      const next = summaryOf(elements, state.selectedElementIds);
      setSummary(next);
      if (!next) setPopover(null);
    }
    place();
  });
  useEffect(() => api.onChange(follow), [api]);
  // It would lie over them.
  const isInTheWay = isMenuOpen || panelAbierto !== null;
  const isBarShown = summary !== null && isActive && !isInTheWay;
  useEffect(() => {
    const element = bar.current;
    if (!isBarShown || !element) return;
    // It tells of a new bar, too, which is nowhere yet.
    const observer = new ResizeObserver(() => {
      barSize.current = { width: element.offsetWidth, height: element.offsetHeight };
      place();
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [isBarShown, place]);

  const [wasActive, setWasActive] = useState(isActive);
  if (wasActive !== isActive) {
    setWasActive(isActive);
    setPopover(null);
  }

  /** What was selected is the same, but no longer what is known of it. */
  const look = () => {
    const { selectedElementIds } = api.getAppState();
    setSummary(summaryOf(api.getSceneElementsIncludingDeleted(), selectedElementIds));
  };
  const apply = (how: Change) => (values: Values) => {
    const { selectedElementIds } = api.getAppState();
    change({ elements: how(api.getSceneElementsIncludingDeleted(), selectedElementIds, values) });
    look();
  };
  const applyToShapes = apply(changeShapes);
  const applyToText = apply(changeTexts);

  const actions = {
    applyToShapes,
    applyToText,
    applyToSelected: apply(changeSelected),
    applyToArrows: apply(changeArrows),
    accionNativa(name: NativeAction, value?: unknown) {
      if (!canEdit || !runNative(editor(), name, value)) return;
      requestAnimationFrame(() => {
        if (name === 'tipoDeConector') straighten(api);
        look();
        place();
      });
    },
    usarPincel() {
      if (copied) {
        if (copied.figura) applyToShapes(copied.figura);
        if (copied.texto) applyToText(copied.texto);
        return setCopied(null);
      }
      const format = copyFormat(api.getSceneElements(), api.getAppState().selectedElementIds);
      setCopied(format);
      if (format) notify('ok', traducir('Formato copiado. Elegí a qué aplicárselo.'));
    },
    bloquearSeleccion() {
      const { selectedElementIds } = api.getAppState();
      const { locked, elements } = toggleLock(
        api.getSceneElementsIncludingDeleted(),
        selectedElementIds,
      );
      change({ elements, appState: { selectedElementIds: {} } });
      if (locked) {
        notify('ok', traducir('Bloqueado. Se suelta desde el menú ⋯ → Desbloquear todo.'));
      }
    },
  };

  useClosesOutside(panelAbierto !== null || popover !== null, () => {
    setPanelAbierto(null);
    setPopover(null);
  });
  useOwnLayersClosedByBack();
  useKeysGoBack(bar);
  useDrawingState(preferences, tool);
  useUpkeep();
  useTextInSight();
  useDrops();
  useExports();

  const { isDark } = useTheme();
  const map = <CanvasMinimap isDark={isDark} />;
  if (!canEdit) return map;
  return (
    <>
      {map}
      <ConnectionHandles isOff={stickyArmado} />
      <SizeBadge />
      <CanvasToolbar
        {...preferences}
        tool={tool}
        stickyArmado={stickyArmado}
        setStickyArmado={setStickyArmado}
        panelAbierto={panelAbierto}
        setPanelAbierto={setPanelAbierto}
      />
      {panelAbierto === 'plantillas' && (
        <TemplatesPanel
          insertarPlantilla={(template) => {
            setPanelAbierto(null);
            void insertTemplate(board, template);
          }}
        />
      )}
      <Spoken>{stickyArmado && traducir('Enter la pone en el centro')}</Spoken>
      {stickyArmado && <StickyColorBar {...preferences} />}
      {tool === 'freedraw' && !stickyArmado && <PenWidthBar {...preferences} />}
      {isBarShown && (
        <CanvasPropertyBar
          ref={bar}
          ctxBar={summary}
          hasCopiedFormat={copied !== null}
          {...actions}
          popover={popover}
          setPopover={setPopover}
        />
      )}
    </>
  );
}

/** A press elsewhere, Escape, or a phone's Back closes what is open. */
function useClosesOutside(isOpen: boolean, onClose: () => void) {
  useClosedByBack(isOpen, onClose);
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (!isOpen) return;
    const onPress = ({ target }: PointerEvent) => {
      if (!(target as Element).closest?.('[data-qv-panel-canvas]')) close();
    };
    const onKey = ({ key }: KeyboardEvent) => key === 'Escape' && close();
    window.addEventListener('pointerdown', onPress, true);
    window.addEventListener('keydown', onKey, true);
    return () => {
      window.removeEventListener('pointerdown', onPress, true);
      window.removeEventListener('keydown', onKey, true);
    };
  }, [isOpen]);
}

const DEFAULT_WIDTH = 2;

/** After a press on a control keys are for the board again. Whoever came to it by keyboard stays there. */
function useKeysGoBack(bar: RefObject<HTMLElement | null>) {
  const { container } = useBoard();
  useEffect(() => {
    const onClick = (event: MouseEvent) => {
      const path = event.composedPath();
      const isControl = path.some(
        (one) => one instanceof HTMLElement && 'qvPanelCanvas' in one.dataset,
      );
      const isOurs = path.includes(container) || (bar.current && path.includes(bar.current));
      const { activeElement: focused, body } = document;
      const isTyped = focused?.matches('input:not([type="range"])');
      if (event.detail === 0 || !isControl || !isOurs || isTyped) return;
      // Some open a field, and write in it.
      if (focused && focused !== body && !path.includes(focused)) return;
      container.querySelector<HTMLElement>('.excalidraw-container')?.focus({ preventScroll: true });
    };
    document.addEventListener('click', onClick);
    return () => document.removeEventListener('click', onClick);
  }, [bar, container]);
}

/** A connector that becomes one of right angles gets them only once it has other points. */
function straighten(api: Board['api']) {
  for (const one of selectedOf(api.getSceneElements(), api.getAppState().selectedElementIds)) {
    if (!('elbowed' in one && one.elbowed)) continue;
    const ends = [one.points[0], one.points.at(-1)];
    mutateElement(one as never, { points: ends } as never);
  }
}

/** Hands the person's choices to the component. */
function useDrawingState({ iman, grilla, grosorLapiz }: DrawingPreferences, tool: string) {
  const { api } = useBoard();
  useEffect(() => {
    const grid = { gridModeEnabled: grilla, gridSize: 20, gridStep: 5 };
    api.updateScene({ appState: { objectsSnapModeEnabled: iman, ...grid } as never });
  }, [api, iman, grilla]);
  const isPen = tool === 'freedraw';
  useEffect(() => {
    if (!isPen) return;
    api.updateScene({ appState: { currentItemStrokeWidth: grosorLapiz } as never });
    return () => api.updateScene({ appState: { currentItemStrokeWidth: DEFAULT_WIDTH } as never });
  }, [api, isPen, grosorLapiz]);
}

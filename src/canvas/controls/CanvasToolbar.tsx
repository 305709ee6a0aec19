/*
 * Renders the vertical toolbar of the board. Most buttons come from the grouped table `TOOLS` and
 * switch the active tool of the drawing component through `api`. The sticky note is no such tool
 * but a flag of the parent, so the handlers keep the two apart: picking a tool lowers the flag,
 * and no tool button is lit while it is up. The templates panel and the preferences for magnet and
 * grid also belong to the parent; the toolbar shows their state and asks for changes.
 */
import {
  ArrowUpRight,
  Circle,
  Diamond,
  Eraser,
  Frame,
  Grid3x3,
  Hand,
  LayoutTemplate,
  type LucideIcon,
  Magnet,
  Maximize,
  Minus,
  MousePointer2,
  Pencil,
  Search,
  Square,
  StickyNote,
  Type,
  Wand,
} from 'lucide-react';
import { traducir } from '../../i18n';
import { useBoard } from '../board/context';
import { showAll } from '../board/showAll';
import styles from './controls.module.css';
import type { DrawingPreferences } from './preferences';
import { selectedOf } from './selection';

/**
 * Derived from the parameter of `setActiveTool`, so that the table below can name only tools which
 * that method accepts.
 */
export type Tool = Parameters<ReturnType<typeof useBoard>['api']['setActiveTool']>[0]['type'];

interface CanvasToolbarProps extends DrawingPreferences {
  /**
   * A plain string, as the active tool may be one that has no button here; then none is lit.
   */
  tool: string;
  /**
   * While this is true the note button is lit in place of the active tool, which stays set
   * underneath.
   */
  stickyArmado: boolean;
  setStickyArmado: (armed: boolean) => void;
  panelAbierto: 'plantillas' | null;
  setPanelAbierto: (panel: 'plantillas' | null) => void;
}

/** Each with the key that the drawing component has for it. */
const TOOLS: Partial<Record<string, [type: Tool, Icono: LucideIcon, title: () => string][]>> = {
  moverse: [
    ['hand', Hand, () => traducir('Mano (H)')],
    ['selection', MousePointer2, () => traducir('Selección (V)')],
  ],
  figuras: [
    ['rectangle', Square, () => traducir('Rectángulo (R)')],
    ['diamond', Diamond, () => traducir('Rombo (D)')],
    ['ellipse', Circle, () => traducir('Elipse (O)')],
    ['frame', Frame, () => traducir('Marco (F)')],
  ],
  lineas: [
    ['arrow', ArrowUpRight, () => traducir('Flecha (A)')],
    ['line', Minus, () => traducir('Línea (L)')],
  ],
  trazos: [
    ['text', Type, () => traducir('Texto (T)')],
    ['freedraw', Pencil, () => traducir('Dibujar (P)')],
  ],
  otras: [
    ['eraser', Eraser, () => traducir('Borrador (E)')],
    ['laser', Wand, () => traducir('Puntero láser (K) — para señalar en una reunión')],
  ],
};

/** What people draw with, at the left edge of the board. */
export function CanvasToolbar(props: CanvasToolbarProps) {
  const { tool, stickyArmado, setStickyArmado, panelAbierto, setPanelAbierto } = props;
  const { api, change } = useBoard();

  // Titles are functions called at each rendering, so the text is translated then and not once
  // when the module loads. A group that the table lacks renders nothing.
  const tools = (group: string) =>
    TOOLS[group]?.map(([type, Icono, title]) => (
      <ToolButton
        key={type}
        title={title()}
        Icono={Icono}
        isOn={tool === type && !stickyArmado}
        onClick={() => {
          // The flag has to go as well: while it is up, `isOn` stays false even for the tool just
          // chosen.
          setStickyArmado(false);
          api.setActiveTool({ type } as never);
        }}
      />
    ));

  const fit = () => {
    const elements = api.getSceneElements();
    const selected = selectedOf(elements, api.getAppState().selectedElementIds);
    // Fits the selection if there is one, otherwise the whole drawing. An empty board is left as
    // it is, there being nothing to fit.
    if (elements.length > 0) showAll(api, selected.length > 0 ? selected : elements, 0.85);
  };

  return (
    <div
      className={styles.toolbar}
      role="toolbar"
      aria-label={traducir('Herramientas del canvas')}
      aria-orientation="vertical"
      data-qv-panel-canvas
    >
      {tools('moverse')}
      <hr />
      <ToolButton
        title={traducir('Nota adhesiva (N) — hacé clic donde va, y Tab para la siguiente')}
        Icono={StickyNote}
        isOn={stickyArmado}
        swatch={props.colorSticky}
        onClick={() => {
          setPanelAbierto(null);
          // Clears the selection whether the note is being armed or put away. A second press on
          // the button disarms it.
          change({ appState: { selectedElementIds: {} } });
          setStickyArmado(!stickyArmado);
        }}
      />
      {tools('figuras')}
      <hr />
      {tools('lineas')}
      <hr />
      {tools('trazos')}
      <hr />
      {tools('otras')}
      <hr />
      <ToolButton
        title={traducir('Plantillas: retro, kanban, flujo…')}
        Icono={LayoutTemplate}
        isOn={panelAbierto === 'plantillas'}
        onClick={() => {
          setStickyArmado(false);
          // Any open panel is closed, otherwise the templates open. The note was disarmed just
          // before, so the two are not on together from here.
          setPanelAbierto(panelAbierto ? null : 'plantillas');
        }}
      />
      <ToolButton
        title={traducir('Buscar texto en el tablero')}
        Icono={Search}
        onClick={() => {
          setPanelAbierto(null);
          // The search lives in the sidebar of the drawing component, not in `panelAbierto`, so
          // the templates are closed separately. Toggling means that a second press hides the
          // search again.
          api.toggleSidebar({ name: 'default', tab: 'search' });
        }}
      />
      <hr />
      <ToolButton
        title={
          props.iman
            ? traducir('Imán activado: las figuras se alinean solas')
            : traducir('Imán desactivado')
        }
        Icono={Magnet}
        isOn={props.iman}
        onClick={props.alternarIman}
      />
      <ToolButton
        title={props.grilla ? traducir('Grilla visible') : traducir('Mostrar grilla')}
        Icono={Grid3x3}
        isOn={props.grilla}
        onClick={props.alternarGrilla}
      />
      <ToolButton title={traducir('Ver todo (o lo seleccionado)')} Icono={Maximize} onClick={fit} />
    </div>
  );
}

interface ToolButtonProps {
  title: string;
  Icono: LucideIcon;
  isOn?: boolean;
  /** The colour that it draws in. */
  swatch?: string;
  onClick: () => void;
}

/**
 * `swatch` adds a small mark in the given colour; here only the sticky note passes one. The state
 * reaches assistive technology through `aria-pressed`.
 */
const ToolButton = ({ title, Icono, isOn = false, swatch, onClick }: ToolButtonProps) => (
  <button type="button" title={title} aria-label={title} aria-pressed={isOn} onClick={onClick}>
    <Icono size={17} strokeWidth={1.8} aria-hidden="true" />
    {swatch && <span className={styles.swatchMark} style={{ background: swatch }} />}
  </button>
);

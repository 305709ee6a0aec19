import { Check, LayoutDashboard, Pencil, Plus, Settings2 } from 'lucide-react';
import { type ReactNode, type RefObject, useRef } from 'react';
import { traducir } from '../../i18n';
import { esRecibido } from '../../records/board';
import { ItemDeMenu, PanelLateral, useAnchoRedimensionable } from '../../ui/kit';
import { useOverlay } from '../../ui/overlays';
import { useKeyboardWithin } from '../../ui/useKeyboardWithin';
import { LAYOUTS, VIEWS_BY_ENTITY, VIEWS_MAIN } from '../model/vocabulary';
import {
  useTaskOverlays,
  useTasksBoards,
  useTasksHost,
  useTaskViewState,
} from '../screen/contexts';
import styles from './PanelDeVistas.module.css';

interface PanelDeVistasProps {
  abierto: boolean;
  onAlternar: () => void;
  /** It opens the panel too. */
  boton: RefObject<HTMLElement | null>;
}

/** The saved boards and the ways to group tasks. It folds once something is chosen. */
export function PanelDeVistas({ abierto, onAlternar, boton }: PanelDeVistasProps) {
  const { alcance } = useTasksHost();
  const frame = useRef<HTMLDivElement>(null);
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    storageKey: 'qv_tasks_tableros_width',
    min: 180,
    max: 420,
    defaultWidth: 230,
  });
  useOverlay({ open: abierto, inside: [frame, boton], press: 'pass', onClose: onAlternar });
  useKeyboardWithin(frame, abierto);
  return (
    <div ref={frame} tabIndex={-1} className={styles.frame} data-abierto={abierto || undefined}>
      <PanelLateral
        titulo={alcance ? traducir('Vistas') : traducir('Tableros')}
        Icono={LayoutDashboard}
        cerrada={!abierto}
        onAlternar={onAlternar}
        ancho={width}
        onAgrandar={onResizeMouseDown}
        pie={alcance ? undefined : <Pie onElegir={onAlternar} />}
      >
        {!alcance && <MisTableros onElegir={onAlternar} />}
        <Vistas onElegir={onAlternar} />
      </PanelLateral>
    </div>
  );
}

const Grupo = ({ titulo, children }: { titulo: string; children: ReactNode }) => (
  <section className={styles.group}>
    <h3>{titulo}</h3>
    {children}
  </section>
);

interface ConEleccion {
  onElegir: () => void;
}

function MisTableros({ onElegir }: ConEleccion) {
  const { propios, recibidos, tablero: open } = useTasksBoards();
  const { aplicarTablero } = useTaskViewState();
  const boards = [...propios, ...recibidos];
  if (boards.length === 0) return null;
  return (
    <Grupo titulo={traducir('Tableros')}>
      {boards.map((board) => (
        <ItemDeMenu
          key={board.id}
          Icono={LAYOUTS[board.layout].Icono}
          label={board.nombre || traducir('Sin nombre')}
          sub={esRecibido(board) ? board.de || traducir('compartido') : undefined}
          color={esRecibido(board) ? 'var(--purple)' : 'var(--blue)'}
          activa={board.id === open?.id}
          onClick={() => {
            aplicarTablero(board);
            onElegir();
          }}
        />
      ))}
    </Grupo>
  );
}

function Vistas({ onElegir }: ConEleccion) {
  const { tablero } = useTasksBoards();
  const { vista, layout, layoutDe, elegirVista } = useTaskViewState();
  const isGantt = vista === 'grid' && layout === 'timeline';
  const entries = (views: typeof VIEWS_MAIN) =>
    views.map(({ key, label, Icono, color }) => (
      <ItemDeMenu
        key={key}
        label={label}
        Icono={Icono}
        color={color}
        activa={!tablero && key === vista && !isGantt}
        onClick={() => {
          // The timeline by project has an entry of its own.
          const isTimeline = key === 'grid' && layoutDe(key) === 'timeline';
          elegirVista(key, isTimeline ? 'trello' : undefined);
          onElegir();
        }}
      />
    ));
  return (
    <>
      <Grupo titulo={traducir('Por momento y estado')}>
        {entries(VIEWS_MAIN)}
        <ItemDeMenu
          Icono={LAYOUTS.timeline.Icono}
          label={LAYOUTS.timeline.label}
          sub={traducir('Por proyecto')}
          color="var(--purple)"
          activa={!tablero && isGantt}
          onClick={() => {
            elegirVista('grid', 'timeline');
            onElegir();
          }}
        />
      </Grupo>
      <Grupo titulo={traducir('Por entidad del Atlas')}>{entries(VIEWS_BY_ENTITY)}</Grupo>
    </>
  );
}

function Pie({ onElegir }: ConEleccion) {
  const { tablero, recibido, tocado, guardarCambios } = useTasksBoards();
  const { administrarTableros } = useTaskOverlays();
  const go = (action: () => void) => () => {
    action();
    onElegir();
  };
  return (
    <div className={styles.foot}>
      {tablero && !recibido && tocado ? (
        <ItemDeMenu
          Icono={Check}
          color="var(--blue)"
          label={traducir('Guardar cambios')}
          onClick={go(guardarCambios)}
        />
      ) : (
        <ItemDeMenu
          Icono={tablero && !recibido ? Pencil : Plus}
          label={tablero && !recibido ? traducir('Editar tablero') : traducir('Guardar tablero')}
          onClick={go(() => administrarTableros(tablero && !recibido ? tablero.id : 'nuevo'))}
        />
      )}
      <ItemDeMenu
        Icono={Settings2}
        label={traducir('Administrar tableros…')}
        onClick={go(() => administrarTableros(tablero?.id ?? null))}
      />
    </div>
  );
}

import { ChevronRight, Funnel, History, UserPlus } from 'lucide-react';
import { type Ref, useRef } from 'react';
import { useFlags } from '../../backend/flags';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { PresenciaAvatares } from '../../items/presence';
import type { LayoutDeTareas } from '../../records/board';
import { BotonCompartidosDeBarra } from '../../sharing';
import { IconButton } from '../../ui/Button';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { activeFilterCount, filtrosDeVista } from '../model/filters';
import {
  useTaskOverlays,
  useTasksBoards,
  useTasksData,
  useTasksHost,
  useTaskViewState,
} from '../screen/contexts';
import { ControlesDeTimeline } from '../timeline/ControlesDeTimeline';
import styles from './BarraDeTareas.module.css';
import { BotonDeTablero } from './BotonDeTablero';
import { Buscador } from './Buscador';
import { ChipsDeFiltros } from './ChipsDeFiltros';
import { ElegirColumnas } from './ElegirColumnas';
import { MasOpciones, type Ventana } from './MasOpciones';
import { Extras, FiltrosRapidos, Layouts } from './quickSwitches';
import { RecorteDeEstado } from './RecorteDeEstado';
import { useHeaderCompacto } from './useHeaderCompacto';

interface BarraDeTareasProps {
  /** The panel with the boards is open. */
  panelAbierto: boolean;
  onPanel: () => void;
  botonDelPanel: Ref<HTMLButtonElement>;
}

/** How the tasks are shown, which of them, and the way to a new one. */
export function BarraDeTareas({ panelAbierto, onPanel, botonDelPanel }: BarraDeTareasProps) {
  const { vista, layout } = useTaskViewState();
  const { sincronizando } = useTasksData();
  const { conGente, soloVer } = useTasksBoards();
  const bar = useRef<HTMLElement>(null);
  const { compacta, doble, plegada } = useHeaderCompacto(bar, MINIMO[layout]);
  return (
    <header
      ref={bar}
      className={styles.bar}
      data-compacta={compacta || undefined}
      data-doble={doble || undefined}
    >
      <div className={styles.place}>
        {conGente && <PresenciaAvatares presenceKey={`board-${conGente}`} />}
        <BotonDeTablero ref={botonDelPanel} abierto={panelAbierto} onClick={onPanel} />
        {layout === 'timeline' && (
          <>
            <ChevronRight size={12} aria-hidden="true" className={styles.step} />
            <ControlesDeTimeline />
          </>
        )}
        {vista === 'status' && (
          <>
            <ChevronRight size={12} aria-hidden="true" className={styles.step} />
            <RecorteDeEstado />
          </>
        )}
        <i className={styles.syncing} title={sincronizando ? traducir('Syncing…') : undefined} />
      </div>
      <ChipsDeFiltros todos={plegada} />
      <div className={styles.tools}>
        <Layouts />
        {!plegada && (
          <>
            <ElegirColumnas />
            <i className={styles.divider} />
            <FiltrosRapidos />
            <i className={styles.divider} />
            <Extras />
            <i className={styles.divider} />
          </>
        )}
        <Buscador />
        <Ventanas plegadas={plegada} />
      </div>
      {!soloVer && <Nueva isCompact={compacta} />}
    </header>
  );
}

/** The timeline has controls of its own there. */
const MINIMO: Record<LayoutDeTareas, number> = { list: 700, trello: 700, timeline: 985 };

/** What opens over the tasks. */
function Ventanas({ plegadas }: { plegadas: boolean }) {
  const { workspaceId } = useTasksHost();
  const { vista, filtros } = useTaskViewState();
  const { abrirFiltros } = useTaskOverlays();
  const { compartir, historial } = useVentanas();
  const count = activeFilterCount(filtrosDeVista(filtros, vista));
  return (
    <>
      <IconButton
        size="sm"
        label={traducir('Filtros')}
        className={styles.filters}
        onClick={() => abrirFiltros()}
      >
        <Funnel size={14} />
        {count > 0 && <b>{count}</b>}
      </IconButton>
      {!plegadas && <BotonDeVentana ventana={compartir} />}
      <BotonCompartidosDeBarra workspaceId={workspaceId} size={13} alto={28} radio={7} />
      {plegadas ? (
        <MasOpciones ventanas={[compartir, historial]} />
      ) : (
        <BotonDeVentana ventana={historial} />
      )}
    </>
  );
}

function useVentanas(): Record<'compartir' | 'historial', Ventana | null> {
  const mayShare = useMayIn(useTasksHost().workspaceId, 'write');
  const { tablero, recibido } = useTasksBoards();
  const { abrirHistorial, compartirTablero } = useTaskOverlays();
  const { showTasksWorkingLog } = useFlags();
  const isShareable = tablero && !recibido && mayShare;
  return {
    compartir: isShareable
      ? {
          label: traducir('Compartir este tablero'),
          Icono: UserPlus,
          onClick: () => compartirTablero(tablero),
        }
      : null,
    historial: showTasksWorkingLog
      ? { label: traducir('Historial de tareas'), Icono: History, onClick: () => abrirHistorial() }
      : null,
  };
}

const BotonDeVentana = ({ ventana }: { ventana: Ventana | null }) =>
  ventana && (
    <IconButton size="sm" label={ventana.label} onClick={ventana.onClick}>
      <ventana.Icono size={14} />
    </IconButton>
  );

function Nueva({ isCompact }: { isCompact: boolean }) {
  const { nuevaTarea } = useTaskOverlays();
  return (
    <div className={styles.new}>
      <CreateMenuButton
        title={traducir('Nueva tarea')}
        label={traducir('Nueva tarea')}
        compact={isCompact}
        onClick={() => nuevaTarea()}
      />
    </div>
  );
}

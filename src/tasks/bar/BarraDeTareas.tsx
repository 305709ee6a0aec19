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
import { Extras, FiltrosRapidos, Layouts } from './quickSwitches';
import { RecorteDeEstado } from './RecorteDeEstado';
import { useFormaDeBarra } from './useFormaDeBarra';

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
  const { compacta, doble } = useFormaDeBarra(bar, MINIMO[layout]);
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
      <ChipsDeFiltros />
      <div className={styles.tools}>
        <Layouts />
        <ElegirColumnas />
        <i className={styles.divider} />
        <FiltrosRapidos />
        <i className={styles.divider} />
        <Extras />
        <i className={styles.divider} />
        <Buscador />
        <Ventanas />
      </div>
      {!soloVer && <Nueva isCompact={compacta} />}
    </header>
  );
}

/** The timeline has controls of its own there. */
const MINIMO: Record<LayoutDeTareas, number> = { list: 700, trello: 700, timeline: 940 };

/** What opens over the tasks. */
function Ventanas() {
  const { workspaceId } = useTasksHost();
  const mayShare = useMayIn(workspaceId, 'write');
  const { vista, filtros } = useTaskViewState();
  const { tablero, recibido } = useTasksBoards();
  const { abrirFiltros, abrirHistorial, compartirTablero } = useTaskOverlays();
  const { showTasksWorkingLog } = useFlags();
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
      {tablero && !recibido && mayShare && (
        <IconButton
          size="sm"
          label={traducir('Compartir este tablero')}
          onClick={() => compartirTablero(tablero)}
        >
          <UserPlus size={14} />
        </IconButton>
      )}
      <BotonCompartidosDeBarra workspaceId={workspaceId} size={13} alto={28} radio={7} />
      {showTasksWorkingLog && (
        <IconButton
          size="sm"
          label={traducir('Historial de tareas')}
          onClick={() => abrirHistorial()}
        >
          <History size={14} />
        </IconButton>
      )}
    </>
  );
}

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

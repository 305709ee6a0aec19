import {
  FolderPlus,
  type LucideIcon,
  NotebookPen,
  Pencil,
  SquareArrowOutUpRight,
  UserPlus,
} from 'lucide-react';
import { traducir } from '../../i18n';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { abrirOrigen, origenDeTarea, textoDeOrigen } from '../../taskPieces/origin';
import { useLabelInRow } from '../../ui/rowName';
import { useTaskOverlays, useTasksHost } from '../screen/contexts';
import styles from './chips.module.css';
import { useTimeline } from './context';

interface BotonesDeTareaProps {
  task: ScreenTask;
  /** Its row says who has it in charge. */
  conResponsable: boolean;
}

/** Where it came from, its editor, and what it still lacks. */
export function BotonesDeTarea({ task, conResponsable }: BotonesDeTareaProps) {
  const { abrirDia } = useTasksHost();
  const { abrirEditor } = useTaskOverlays();
  const { abrir } = useTimeline();
  const source = origenDeTarea(task);
  return (
    <span className={styles.buttons}>
      {source.destino && !esProvisoria(task) && (
        <Boton
          Icono={SquareArrowOutUpRight}
          label={textoDeOrigen(source)}
          onClick={() => abrirOrigen(source.destino)}
        />
      )}
      {esProvisoria(task) ? (
        <Boton
          Icono={NotebookPen}
          label={traducir('Todavía es provisoria: se edita en la nota del día')}
          onClick={() => abrirDia(task.noteDate ?? task.ghostDate)}
        />
      ) : (
        <Boton
          Icono={Pencil}
          label={traducir('Editar la tarea')}
          onClick={() => abrirEditor(task)}
        />
      )}
      {relacionadas(task, 'proyecto').length === 0 && (
        <Boton
          Icono={FolderPlus}
          label={traducir('Ponerle un proyecto')}
          onClick={(ancla) => abrir({ que: 'proyecto', task, ancla })}
          falta
        />
      )}
      {!conResponsable && (
        <Boton
          Icono={UserPlus}
          label={traducir('Asignar a alguien')}
          onClick={(ancla) => abrir({ que: 'persona', task, ancla })}
          falta
        />
      )}
    </span>
  );
}

interface BotonProps {
  Icono: LucideIcon;
  label: string;
  onClick: (place: DOMRect) => void;
  /** It would add what the task lacks. */
  falta?: boolean;
}

function Boton({ Icono, label, onClick, falta = false }: BotonProps) {
  const name = useLabelInRow(label);
  return (
    <button
      type="button"
      className={styles.button}
      data-falta={falta || undefined}
      title={label}
      aria-label={name}
      onClick={({ currentTarget }) => onClick(currentTarget.getBoundingClientRect())}
    >
      <Icono size={10} aria-hidden="true" />
    </button>
  );
}

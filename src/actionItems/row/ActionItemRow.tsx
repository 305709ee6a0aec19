import { CalendarDays, Check, Plus, SquareArrowOutUpRight, X } from 'lucide-react';
import { type MouseEvent, memo, type ReactNode, useState } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { ChipConIcono } from '../../entities/ChipConIcono';
import { MentionChip } from '../../entities/MentionChip';
import { traducir } from '../../i18n';
import { estadoDeTarea } from '../../records/task';
import { BotonOpcionesDeTarea } from '../../taskPieces/BotonOpcionesDeTarea';
import { MarcaDelDiario } from '../../taskPieces/badges/ambiguity';
import {
  BacklogBadge,
  ClaveBadge,
  MarcaDeRecordatorio,
  SecundarioBadge,
  WipBadge,
} from '../../taskPieces/badges/states';
import { etiquetaDeVencimiento } from '../../taskPieces/dates';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { Button, IconButton } from '../../ui/Button';
import { classes } from '../../ui/classes';
import type { Ancla } from '../../ui/kit';
import { taskOf } from '../store/changes';
import type { ItemOfRecap } from '../store/leftovers';
import type { ItemChanges } from '../store/useItemChanges';
import { ActionItemMenu, textoDeCrear } from './ActionItemMenu';
import styles from './ActionItemRow.module.css';
import { SlotChips } from './SlotChips';

export interface ActionItemRowProps {
  r: ItemOfRecap;
  on: ItemChanges;
  workspaceId: string;
  /** Something about it is being saved. */
  ocupada?: boolean;
  /** Stands first among the chips. */
  origen?: ReactNode;
  /** The kind that the list is grouped by. */
  ocultar?: string | null;
  /** The menu of its task also has the date, urgency and place. */
  menuCompleto?: boolean;
}

/** What a meeting left to do: a proposal to confirm, or the task that was made of it. */
export const ActionItemRow = memo(function ActionItemRow({
  r,
  on,
  workspaceId,
  ocupada = false,
  origen = null,
  ocultar = null,
  menuCompleto = false,
}: ActionItemRowProps) {
  const [menu, setMenu] = useState<Ancla | null>(null);
  const puedeDescartar = r.can_edit && r.can_delete && !r.accepted;

  const onContextMenu = (event: MouseEvent) => {
    if (ocupada && !r.accepted) return;
    event.preventDefault();
    event.stopPropagation();
    setMenu({ x: event.clientX, y: event.clientY });
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its buttons do what the menu does.
    <div
      className={styles.row}
      data-look={r.accepted ? 'task' : r.duplicate ? 'duplicate' : 'proposal'}
      data-busy={ocupada || undefined}
      onContextMenu={onContextMenu}
    >
      <div className={styles.body}>
        <Title r={r} />
        <div className={styles.chips}>
          {origen}
          <Marks r={r} />
          <SlotChips
            {...{ r, on, workspaceId, ocultar }}
            editable={
              (r.can_edit || r.accepted) && (r.actionable_id !== null || r.task_id !== null)
            }
          />
          {r.category && ocultar !== 'category' && (
            <MentionChip tipo="category" id={r.category.id} nombre={r.category.canonical_name} />
          )}
          <Dates r={r} />
          <Duplicate r={r} />
        </div>
      </div>
      {r.accepted ? (
        <TaskControls {...{ r, on, menu }} onMenu={setMenu} />
      ) : (
        <ProposalControls {...{ r, on, ocupada, puedeDescartar }} />
      )}
      {menu && (
        <ActionItemMenu
          {...{ r, on, workspaceId, menuCompleto, puedeDescartar }}
          ancla={menu}
          onCerrar={() => setMenu(null)}
        />
      )}
    </div>
  );
});

function Title({ r }: { r: ItemOfRecap }) {
  const { task_id: id, title, accepted } = r;
  const isClosed = ['done', 'cancelled'].includes(estadoDeTarea(taskOf(r)));
  const { person, project, org } = r;
  const words = (
    <>
      <MarcaDelDiario
        compact
        arreglo={null}
        task={{ acc: r.acc, ancla: Boolean(person || project || org) }}
      />
      <span className={classes(isClosed && styles.closed)}>{title}</span>
    </>
  );
  if (!accepted || !id) return <p className={styles.title}>{words}</p>;
  return (
    <button
      type="button"
      className={styles.title}
      title={traducir('Abrir la tarea')}
      onClick={() => sendWindowEvent('qv:goto-task', { id, editar: true })}
    >
      {words}
      <SquareArrowOutUpRight size={11} aria-hidden="true" />
    </button>
  );
}

const Marks = ({ r }: { r: ItemOfRecap }) => (
  <>
    {r.relevance === 'key' && (
      <ClaveBadge title={traducir('Clave: mueve el asunto principal de la reunión')} />
    )}
    {r.relevance === 'secondary' && <SecundarioBadge />}
    {r.task_status === 'wip' && <WipBadge />}
    {r.task_status === 'backlog' && <BacklogBadge />}
  </>
);

const Dates = ({ r }: { r: ItemOfRecap }) => (
  <>
    {r.due_date && (
      <ChipConIcono
        Icono={CalendarDays}
        texto={etiquetaDeVencimiento(r.due_date) ?? r.due_date.slice(0, 10)}
      />
    )}
    <MarcaDeRecordatorio task={r.task_status ? taskOf(r) : { ...taskOf(r), status: 'pending' }} />
  </>
);

/** A task that seems to be the same. */
function Duplicate({ r: { duplicate, accepted } }: { r: ItemOfRecap }) {
  if (!duplicate || accepted) return null;
  const { id, title } = duplicate;
  const text =
    id && title
      ? traducir('Ya existe: «{{t}}»', { t: title })
      : traducir('Ya existe una tarea parecida');
  if (!id) return <span className={styles.duplicate}>{text}</span>;
  return (
    <button
      type="button"
      className={styles.duplicate}
      title={traducir('Abrir la tarea')}
      onClick={() => sendWindowEvent('qv:goto-task', { id })}
    >
      {text}
    </button>
  );
}

interface ControlsProps {
  r: ItemOfRecap;
  on: ItemChanges;
}

function TaskControls({
  r,
  on,
  menu,
  onMenu,
}: ControlsProps & { menu: Ancla | null; onMenu: (ancla: Ancla) => void }) {
  const estado = estadoDeTarea(taskOf(r));
  return (
    <div className={styles.controls}>
      <TaskDoneButton
        isConfirmed={estado === 'done'}
        isCancelled={estado === 'cancelled'}
        allowUndo
        onConfirm={() => on.cambiarEstado(r, estado === 'done' ? 'pending' : 'done')}
      />
      <BotonOpcionesDeTarea onAbrir={onMenu} abierto={menu !== null} />
    </div>
  );
}

function ProposalControls({
  r,
  on,
  ocupada,
  puedeDescartar,
}: ControlsProps & { ocupada: boolean; puedeDescartar: boolean }) {
  return (
    <div className={styles.controls}>
      <Button
        size="sm"
        variant={r.duplicate ? 'quiet' : 'secondary'}
        icon={<Plus size={13} aria-hidden="true" />}
        busy={ocupada}
        title={
          r.duplicate
            ? traducir('Crear otra tarea aunque ya exista una parecida')
            : traducir('Confirmarla: se crea la tarea y aparece en Tasks')
        }
        onClick={() => void on.alternar(r)}
      >
        {textoDeCrear(r)}
      </Button>
      <IconButton
        size="sm"
        label={traducir('Ya está hecho')}
        title={traducir('Ya está hecho: se guarda como hito en la historia del proyecto')}
        disabled={ocupada}
        onClick={() => void on.yaHecho(r)}
      >
        <Check size={14} />
      </IconButton>
      {puedeDescartar && (
        <IconButton
          size="sm"
          label={traducir('Descartar')}
          title={traducir('Descartar: no es una tarea')}
          disabled={ocupada}
          onClick={() => void on.borrar(r)}
        >
          <X size={14} />
        </IconButton>
      )}
    </div>
  );
}

import { SquareArrowOutUpRight } from 'lucide-react';
import { type MouseEvent, type ReactNode, useState } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { MentionChip } from '../../entities/MentionChip';
import { traducir } from '../../i18n';
import { estaCerrada } from '../../records/task';
import { MarcaDelDiario } from '../../taskPieces/badges/ambiguity';
import { classes } from '../../ui/classes';
import type { Ancla } from '../../ui/kit';
import { RowName } from '../../ui/rowName';
import { taskOf } from '../store/changes';
import type { ItemOfRecap } from '../store/leftovers';
import type { ItemChanges } from '../store/useItemChanges';
import { ActionItemMenu } from './ActionItemMenu';
import styles from './ActionItemRow.module.css';
import { ProposalControls, TaskControls } from './ItemControls';
import { Dates, Duplicate, Marks } from './ItemMarks';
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
export function ActionItemRow({
  r,
  on,
  workspaceId,
  ocupada = false,
  origen = null,
  ocultar = null,
  menuCompleto = false,
}: ActionItemRowProps) {
  const [menu, setMenu] = useState<Ancla | null>(null);
  const puedeDescartar = r.can_delete && !r.accepted;

  const onContextMenu = (event: MouseEvent) => {
    if (!r.can_edit || (ocupada && !r.accepted)) return;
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
          <RowName value={r.title}>
            <SlotChips
              r={r}
              on={on}
              workspaceId={workspaceId}
              ocultar={ocultar}
              editable={r.can_edit && (r.actionable_id !== null || r.task_id !== null)}
            />
          </RowName>
          {r.category && ocultar !== 'category' && (
            <MentionChip tipo="category" id={r.category.id} nombre={r.category.canonical_name} />
          )}
          <Dates r={r} />
          <Duplicate r={r} />
        </div>
      </div>
      <RowName value={r.title}>
        {r.accepted ? (
          <TaskControls r={r} on={on} menu={menu} onMenu={setMenu} />
        ) : (
          r.can_edit && (
            <ProposalControls r={r} on={on} ocupada={ocupada} puedeDescartar={puedeDescartar} />
          )
        )}
      </RowName>
      {menu && (
        <ActionItemMenu
          r={r}
          on={on}
          workspaceId={workspaceId}
          menuCompleto={menuCompleto}
          puedeDescartar={puedeDescartar}
          ancla={menu}
          onCerrar={() => setMenu(null)}
        />
      )}
    </div>
  );
}

function Title({ r }: { r: ItemOfRecap }) {
  const { task_id: id, title, accepted } = r;
  const { person, project, org } = r;
  const words = (
    <>
      <MarcaDelDiario
        compact
        arreglo={null}
        task={{ acc: r.acc, ancla: Boolean(person || project || org) }}
      />
      <span className={classes(estaCerrada(taskOf(r)) && styles.closed)}>{title}</span>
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

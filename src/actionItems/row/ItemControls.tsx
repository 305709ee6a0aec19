import { Check, Plus, X } from 'lucide-react';
import type { MouseEvent } from 'react';
import { traducir } from '../../i18n';
import { estadoDeTarea } from '../../records/task';
import { BotonOpcionesDeTarea } from '../../taskPieces/BotonOpcionesDeTarea';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { Button, IconButton } from '../../ui/Button';
import type { Ancla } from '../../ui/kit';
import { taskOf } from '../store/changes';
import type { ItemOfRecap } from '../store/leftovers';
import type { ItemChanges } from '../store/useItemChanges';
import { textoDeCrear } from './ActionItemMenu';
import styles from './ActionItemRow.module.css';

interface ControlsProps {
  r: ItemOfRecap;
  on: ItemChanges;
}

export function TaskControls({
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
        allowUndo={r.can_edit}
        soloLectura={!r.can_edit}
        onConfirm={() => on.cambiarEstado(r, estado === 'done' ? 'pending' : 'done')}
      />
      {r.can_edit && <BotonOpcionesDeTarea onAbrir={onMenu} abierto={menu !== null} />}
    </div>
  );
}

export function ProposalControls({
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
        data-accion="crear"
        onClick={leaving(() => on.alternar(r))}
      >
        {textoDeCrear(r)}
      </Button>
      <IconButton
        size="sm"
        label={traducir('Ya está hecho')}
        title={traducir('Ya está hecho: se guarda como hito en la historia del proyecto')}
        disabled={ocupada}
        data-accion="hecho"
        onClick={leaving(() => on.yaHecho(r))}
      >
        <Check size={14} />
      </IconButton>
      {puedeDescartar && (
        <IconButton
          size="sm"
          label={traducir('Descartar')}
          title={traducir('Descartar: no es una tarea')}
          disabled={ocupada}
          data-accion="descartar"
          onClick={leaving(() => on.borrar(r))}
        >
          <X size={14} />
        </IconButton>
      )}
    </div>
  );
}

/**
 * The row leaves its list and the next one takes its place: the second press of a double one isn't for that,
 * and the keyboard goes on there.
 */
const leaving =
  (act: () => unknown) =>
  ({ currentTarget, detail: presses }: MouseEvent<HTMLButtonElement>) => {
    if (presses > 1) return;
    if (presses === 0) goOnFrom(currentTarget);
    act();
  };

function goOnFrom(button: HTMLButtonElement) {
  const same = `[data-accion="${button.dataset.accion}"]`;
  const buttons = [...(button.closest('section')?.querySelectorAll<HTMLElement>(same) ?? [])];
  const at = buttons.indexOf(button);
  (buttons[at + 1] ?? buttons[at - 1])?.focus();
}

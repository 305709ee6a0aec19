import { CalendarDays } from 'lucide-react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { ChipConIcono } from '../../entities/ChipConIcono';
import { traducir } from '../../i18n';
import {
  BacklogBadge,
  ClaveBadge,
  MarcaDeRecordatorio,
  SecundarioBadge,
  WipBadge,
} from '../../taskPieces/badges/states';
import { etiquetaDeVencimiento } from '../../taskPieces/dates';
import { taskOf } from '../store/changes';
import type { ItemOfRecap } from '../store/leftovers';
import styles from './ActionItemRow.module.css';

/** How much it matters, and how its task stands. */
export const Marks = ({ r }: { r: ItemOfRecap }) => (
  <>
    {r.relevance === 'key' && (
      <ClaveBadge title={traducir('Clave: mueve el asunto principal de la reunión')} />
    )}
    {r.relevance === 'secondary' && <SecundarioBadge />}
    {r.task_status === 'wip' && <WipBadge />}
    {r.task_status === 'backlog' && <BacklogBadge />}
  </>
);

export const Dates = ({ r }: { r: ItemOfRecap }) => (
  <>
    {r.due_date && (
      <ChipConIcono
        Icono={CalendarDays}
        texto={etiquetaDeVencimiento(r.due_date) ?? r.due_date.slice(0, 10)}
      />
    )}
    <MarcaDeRecordatorio task={taskOf(r)} />
  </>
);

/** A task that seems to be the same. */
export function Duplicate({ r: { duplicate, accepted } }: { r: ItemOfRecap }) {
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

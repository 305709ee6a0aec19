import { CalendarDays, Target } from 'lucide-react';
import { useMemo, useState } from 'react';
import { ProjectStatusBadge } from '../entities/projectStatus/ProjectStatusBadge';
import { desglose, stateOf } from '../entities/projectStatus/projectStatus';
import { escribirFecha, traducir } from '../i18n';
import type { CalendarEvent } from '../records/calendar/event';
import { dayPartsOf } from '../records/calendar/series';
import { addDays } from '../records/days';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import type { ScreenTask } from '../records/task';
import { entidadesDeTarea } from '../records/taskRelations';
import { armarAlcance } from '../taskPieces/scope';
import type { Ancla } from '../ui/kit';
import { nombreDeEntrada } from './entries';
import styles from './Workstreams.module.css';

interface ProjectCardProps {
  entry: EntradaDelPanel;
  panel: PanelDeProyectos;
  tasks: readonly ScreenTask[];
  events: readonly CalendarEvent[];
  today: string;
  /** Something is dragged that can belong to it. */
  isTarget: boolean;
  onDrop: (at: Ancla) => void;
  onOpen: () => void;
}

export function ProjectCard(props: ProjectCardProps) {
  const { entry, panel, tasks, events, today, isTarget, onDrop, onOpen } = props;
  const [isOver, setOver] = useState(false);
  const next = useMemo(
    () => nextMeeting(entry, panel, events, today),
    [entry, panel, events, today],
  );
  const own = new Set((entry.tareas ?? []).map(({ id }) => String(id)));
  const overdue = tasks.filter(
    ({ id, due_date: due }) => own.has(String(id)) && due && due < today,
  ).length;
  const digest = panel.digest?.por_tarjeta[String(entry.id)]?.join(' ');
  const month = entry.desglose_30d && desglose(entry.desglose_30d);
  return (
    <article
      className={styles.card}
      data-suelta={isTarget ? 'tarea propuesta' : undefined}
      data-sobre={isTarget && isOver ? '' : undefined}
      onDragOver={(event) => {
        if (!isTarget) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'move';
        setOver(true);
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) setOver(false);
      }}
      onDrop={(event) => {
        if (!isTarget) return;
        event.preventDefault();
        setOver(false);
        onDrop({ x: event.clientX, y: event.clientY });
      }}
    >
      <h3>
        <button type="button" className={styles.entry} onClick={onOpen}>
          {nombreDeEntrada(entry)}
        </button>
        <ProjectStatusBadge card={entry} state={stateOf(entry, today)} />
      </h3>
      {entry.frente?.objetivo && (
        <p className={styles.objective}>
          <Target size={12} aria-hidden="true" /> {entry.frente.objetivo}
        </p>
      )}
      <p className={styles.about}>
        {digest || month || traducir('sin movimiento en los últimos 30 días')}
      </p>
      <footer>
        <span className={styles.fact}>
          <b>{own.size}</b> {own.size === 1 ? traducir('abierta') : traducir('abiertas')}
        </span>
        {overdue > 0 && (
          <span className={`${styles.fact} ${styles.late}`}>
            <b>{overdue}</b> {overdue === 1 ? traducir('vencida') : traducir('vencidas')}
          </span>
        )}
        {next && (
          <span className={styles.fact} title={next.title}>
            <CalendarDays size={12} aria-hidden="true" />
            {next.when}
          </span>
        )}
      </footer>
    </article>
  );
}

function nextMeeting(
  entry: EntradaDelPanel,
  panel: PanelDeProyectos,
  events: readonly CalendarEvent[],
  today: string,
) {
  const { pasaEvento, pasaEntidades } = armarAlcance(entry, panel);
  const isOfEntry = (event: CalendarEvent) =>
    pasaEvento(event.title) || pasaEntidades([...entidadesDeTarea(event)]);
  const [next] = events
    .filter((event) => !event.all_day && !event.cancelled && isOfEntry(event))
    .flatMap((event) =>
      dayPartsOf(event, today, addDays(today, 30)).map(({ day, start }) => ({
        day,
        start,
        title: event.title,
      })),
    )
    .sort((a, b) => a.day.localeCompare(b.day) || a.start - b.start);
  const when =
    next && escribirFecha(next.day, { weekday: 'short', day: 'numeric', month: 'short' });
  return when ? { title: next.title, when } : null;
}

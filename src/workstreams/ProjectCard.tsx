import { useMemo, useState } from 'react';
import { frenteColors } from '../entities/colours';
import {
  FooterStatsRow,
  MonthShare,
  NextMeetingLine,
  OpenTasksWidget,
} from '../entities/projectStatus/facts';
import { ProjectStatusBadge } from '../entities/projectStatus/ProjectStatusBadge';
import { ObjectiveLine, StatusText } from '../entities/projectStatus/ProjectStatusLine';
import { statusLineOf } from '../entities/projectStatus/projectStatus';
import type { CalendarEvent } from '../records/calendar/event';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import { esBacklog, type ScreenTask } from '../records/task';
import { DropTarget } from '../ui/drag';
import type { Ancla } from '../ui/kit';
import { useTheme } from '../ui/theme';
import { nombreDeEntrada } from './entries';
import { nextMeeting } from './nextMeeting';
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
  const { theme } = useTheme();
  const next = useMemo(
    () => nextMeeting(entry, panel, events, { today, now: new Date() }),
    [entry, panel, events, today],
  );
  const own = new Set((entry.tareas ?? []).map(({ id }) => String(id)));
  // What was set aside is overdue nowhere.
  const overdue = tasks.filter(
    (task) =>
      own.has(String(task.id)) && !esBacklog(task) && task.due_date && task.due_date < today,
  ).length;
  const line = statusLineOf(entry, panel.digest?.por_tarjeta[String(entry.id)], today);
  return (
    <DropTarget
      color={theme.functional.blue}
      activa={isTarget}
      encima={isOver}
      onEncima={setOver}
      onSoltar={(at) => {
        setOver(false);
        onDrop(at);
      }}
    >
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the name is the button; the rest of the card only makes it larger. */}
      <article className={styles.card} onClick={onOpen}>
        <h3>
          <button type="button" className={styles.entry}>
            {nombreDeEntrada(entry)}
          </button>
          <ProjectStatusBadge card={entry} state={line.estado} />
        </h3>
        <ObjectiveLine
          objetivo={entry.frente?.objetivo}
          color={frenteColors.base}
          size={12}
          recortar
        />
        <StatusText line={line} apagado recortar />
        <FooterStatsRow>
          <OpenTasksWidget abiertas={own.size} vencidas={overdue} />
          <MonthShare parte={entry.parte_30d} />
          <NextMeetingLine reunion={next} hoy={today} />
        </FooterStatsRow>
      </article>
    </DropTarget>
  );
}

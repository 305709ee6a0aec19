import {
  ChevronRight,
  Circle,
  CircleCheck,
  CircleCheckBig,
  Clock,
  FileText,
  Gavel,
  NotebookPen,
  SquareCheckBig,
} from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { traducir } from '../../i18n';
import { LOOKS } from '../../items/looks';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import type { Icono } from '../../ui/kit';
import { useAtlasHost } from '../contexts';
import { dayMonthLabel, monthYearLabel } from '../entity/dates';
import { HISTORY_PREVIEW_LIMIT } from '../entity/previews';
import { EmptySection } from '../pieces/EmptySection';
import { IconBadge } from '../pieces/IconBadge';
import { Reemplaza } from '../pieces/Reemplaza';
import { SectionHeader } from '../pieces/SectionHeader';
import type { buildEntityHistory, HistoryEntry, HistoryKind, HistoryTarget } from './entityHistory';
import styles from './HistoryTimeline.module.css';

const KINDS: Record<HistoryKind, { label: string; color: string; Icono: Icono }> = {
  note: { label: traducir('Nota'), color: 'var(--blue)', Icono: NotebookPen },
  doc: { label: traducir('Doc'), color: LOOKS.document.color, Icono: FileText },
  recap: { label: traducir('Recap'), ...LOOKS.recap },
  task: { label: traducir('Tarea'), color: '#f59e0b', Icono: SquareCheckBig },
  milestone: { label: traducir('Ya hecho'), color: '#14b8a6', Icono: CircleCheckBig },
  decision: { label: traducir('Decisión'), color: '#0070F9', Icono: Gavel },
};

const OVER_THE_LINE = {
  background: 'color-mix(in srgb, currentcolor 13%, var(--bg-surface))',
};

/** Colours of icons are too faint for small words. */
const legible = (color: string) => `color-mix(in srgb, ${color} 62%, var(--text-primary))`;

interface HistoryTimelineProps {
  historia: ReturnType<typeof buildEntityHistory>;
  /** How many more tasks there are than have been read. */
  quedan: number;
  leerMas: () => Promise<unknown>;
  cargando: boolean;
  expandida: boolean;
  onExpandida: (isExpanded: boolean) => void;
}

/** Everything in which an entity shows up, month by month. */
export function HistoryTimeline(props: HistoryTimelineProps) {
  const { historia, quedan, leerMas, cargando, expandida, onExpandida } = props;
  const { all, cuantos } = historia;
  const shown = expandida ? all : all.slice(0, HISTORY_PREVIEW_LIMIT);
  const more = all.length - HISTORY_PREVIEW_LIMIT;
  return (
    <section>
      <SectionHeader titulo={traducir('Historia')} n={cuantos + quedan} Icono={Clock} />
      {all.length === 0 && (
        <EmptySection
          Icono={Clock}
          cargando={cargando}
          titulo={traducir('Sin contenido asociado todavía')}
          texto={traducir(
            'Cada reunión, nota, documento o tarea donde aparezca esta ficha se suma acá, ordenado por fecha.',
          )}
        />
      )}
      <ol className={styles.line}>
        {shown.map((entry, index) => {
          const month = monthOf(entry);
          const isFirst = index === 0 || month !== monthOf(shown[index - 1]);
          return (
            <Fragment key={entry.key}>
              {isFirst && <li className={styles.month}>{month}</li>}
              <li>
                <Entry entry={entry} />
              </li>
            </Fragment>
          );
        })}
      </ol>
      {expandida && quedan > 0 && (
        <Button variant="quiet" size="sm" onClick={() => void leerMas()}>
          {traducir('Mostrar más ({{n}})', { n: quedan })}
        </Button>
      )}
      {more > 0 && (
        <Button variant="quiet" size="sm" onClick={() => onExpandida(!expandida)}>
          {expandida ? `▲ ${traducir('Ver menos')}` : `▼ +${more} ${traducir('más')}`}
        </Button>
      )}
    </section>
  );
}

const monthOf = (entry: HistoryEntry | undefined) =>
  monthYearLabel(entry?.date) || traducir('Sin fecha');

function Entry({ entry }: { entry: HistoryEntry }) {
  const { kind, date, title, excerpt, tag, done, cambia, src, target, hijos } = entry;
  const { label, color, Icono } = KINDS[kind];
  return (
    <div className={styles.entry}>
      <IconBadge Icono={Icono} color={color} size={26} icono={13} redondo style={OVER_THE_LINE} />
      <div className={styles.words}>
        <Opens target={target}>
          <span className={styles.titleLine}>
            <TaskState kind={kind} done={done} />
            <span className={titleLook(entry)}>{title}</span>
            {target && <ChevronRight size={13} aria-hidden="true" />}
          </span>
        </Opens>
        <p className={styles.facts}>
          <span style={{ color: legible(color) }}>{label}</span>
          {date && <span> · {dayMonthLabel(date)}</span>}
          {tag && (
            <span className={styles.tag} style={{ color: legible(tag.color) }}>
              {tag.text}
            </span>
          )}
          {src && (
            <span
              className={styles.source}
              style={{ color: legible(KINDS[src.kind].color) }}
              title={src.label}
            >
              {src.kind === 'recap' ? traducir('de un recap') : traducir('de una nota')}
            </span>
          )}
          <Reemplaza titulo={cambia} />
        </p>
        {excerpt && <p className={styles.excerpt}>{excerpt}</p>}
        {hijos.length > 0 && (
          <ul className={styles.children}>
            {hijos.map((child) => {
              const { Icono: ChildIcon, color: childColor } = KINDS[child.kind];
              return (
                <li key={child.key}>
                  <span style={{ color: childColor }} title={KINDS[child.kind].label}>
                    <ChildIcon size={12} />
                  </span>
                  <span className={titleLook(child)}>{child.title}</span>
                  <Reemplaza titulo={child.cambia} />
                </li>
              );
            })}
          </ul>
        )}
      </div>
    </div>
  );
}

const titleLook = ({ kind, done }: HistoryEntry) =>
  classes(
    styles.title,
    kind === 'milestone' && styles.milestone,
    kind === 'task' && done && styles.done,
  );

function TaskState({ kind, done }: Pick<HistoryEntry, 'kind' | 'done'>) {
  if (kind !== 'task' && kind !== 'milestone') return null;
  const label = done ? traducir('Hecha') : traducir('Pendiente');
  return (
    <span className={done ? styles.isDone : undefined} title={label} role="img" aria-label={label}>
      {done ? <CircleCheck size={13} /> : <Circle size={13} />}
    </span>
  );
}

function Opens({ target, children }: { target: HistoryTarget | null; children: ReactNode }) {
  const host = useAtlasHost();
  if (!target) return children;
  const open = () => {
    if (target.kind === 'daily') host.onNavigateToDailyNote(target.date);
    else if (target.kind === 'document') host.onNavigateToDocument(target.id);
    else host.onNavigateToRecap(target.id, target.kind === 'recap' ? null : target.kind);
  };
  return (
    <button type="button" className={styles.open} title={traducir('Abrir')} onClick={open}>
      {children}
    </button>
  );
}

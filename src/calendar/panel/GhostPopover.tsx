import { CalendarDays, SquareCheckBig } from 'lucide-react';
import type { CSSProperties } from 'react';
import { escribirFecha, traducir } from '../../i18n';
import { nombreDeRelacionada } from '../../records/taskRelations';
import { URGENCY_CONFIG } from '../../taskPieces/states';
import { colorPorTexto } from '../../ui/coloursByText';
import type { GhostItem } from '../maps/ghosts';
import { aHora } from '../planner/minutes';
import { FloatingCard } from '../quick/FloatingCard';
import styles from './GhostPopover.module.css';

interface GhostPopoverProps {
  ghostPopover: { item: GhostItem; rect: DOMRect };
  setGhostPopover: (popover: null) => void;
}

const SHOWN = 4;
const GROUPS = [
  { lists: ['people'], colour: '#1C82FF' },
  { lists: ['projects'], colour: '#10b981' },
  { lists: ['organizations', 'clients'], colour: '#f59e0b' },
  { lists: ['entities', 'tags'], colour: '#6b7280' },
] as const;

/** What takes the person's time in another workspace, to be read only. */
export function GhostPopover({ ghostPopover, setGhostPopover }: GhostPopoverProps) {
  const { item, rect } = ghostPopover;
  const isEvent = item.kind === 'event';
  const Icon = isEvent ? CalendarDays : SquareCheckBig;
  return (
    <FloatingCard
      at={rect}
      width={268}
      separacion={6}
      label={item.title}
      onClose={() => setGhostPopover(null)}
    >
      <header className={styles.head} style={{ color: colorPorTexto(item.wsId) }}>
        <Icon size={14} aria-hidden="true" />
        <span>{item.wsName}</span>
        <i>{isEvent ? traducir('Evento') : traducir('Tarea')}</i>
      </header>
      <b>{item.title || (isEvent ? traducir('Evento') : traducir('Tarea'))}</b>
      <span className={styles.date}>{cuando(item)}</span>
      {GROUPS.map(({ lists, colour }) => {
        const names = lists.flatMap((list) => (item.entities[list] ?? []).map(nombreDeRelacionada));
        if (names.length === 0) return null;
        return (
          <ul key={lists[0]} className={styles.pills} style={{ '--own': colour } as CSSProperties}>
            {names.slice(0, SHOWN).map((name) => (
              <li key={name}>{name}</li>
            ))}
            {names.length > SHOWN && <li>+{names.length - SHOWN}</li>}
          </ul>
        );
      })}
      <small>{traducir('Solo lectura — vista fantasma de otro workspace')}</small>
    </FloatingCard>
  );
}

function cuando(item: GhostItem): string {
  const write = (day: string) =>
    escribirFecha(day, { weekday: 'short', day: 'numeric', month: 'short' }) ?? '';
  if (item.kind === 'task') {
    if (item.dueDate) return traducir('Vence {{dia}}', { dia: write(item.dueDate) });
    const urgency = URGENCY_CONFIG.find(({ key }) => key === item.urgency && key !== 'sin_fecha');
    return urgency?.label ?? traducir('Sin fecha');
  }
  const { _occDate, all_day, _from, _to } = item.event;
  const hours = all_day ? traducir('todo el día') : `${aHora(_from)}–${aHora(_to)}`;
  return `${write(_occDate)} · ${hours}`;
}

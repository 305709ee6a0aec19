import { Check, ChevronRight } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { COLOR_MARCA } from '../../ui/colours';
import { useCollectionWays, useLayersShown } from '../contexts';
import { ColourPicker } from './ColourPicker';
import styles from './Panel.module.css';

interface Row {
  key: string;
  label: string;
  hint?: string;
  colour: string;
  isVisible: boolean;
  onToggle: () => void;
  /** Left out where the colour says what it is. */
  onPaint?: (colour: string) => void;
}

interface Group {
  key: string;
  name: string;
  rows: Row[];
}

const ROJO_DE_GRABACION = '#dc2626';
const PIZARRA = '#64748b';

/** What can be shown: the workspace's own things, then the calendars of each connected account. */
export function CalendarList() {
  const { expandedCalGroups, toggleCalGroup } = useLayersShown();
  return useGroups().map(({ key, name, rows }) => {
    const isOpen = expandedCalGroups[key] === true;
    return (
      <section key={key} className={styles.group}>
        <button
          type="button"
          className={styles.groupName}
          aria-expanded={isOpen}
          data-visible={rows.some(({ isVisible }) => isVisible) || undefined}
          onClick={() => toggleCalGroup(key)}
        >
          <ChevronRight size={12} aria-hidden="true" />
          <span>{name}</span>
          <i>{rows.length}</i>
        </button>
        {isOpen && rows.map(({ key: rowKey, ...row }) => <CalendarRow key={rowKey} {...row} />)}
      </section>
    );
  });
}

function CalendarRow({ label, hint, colour, isVisible, onToggle, onPaint }: Omit<Row, 'key'>) {
  return (
    <div className={styles.row} style={{ '--own': colour } as CSSProperties}>
      <button
        type="button"
        aria-pressed={isVisible}
        className={styles.toggle}
        title={hint ? `${label} — ${hint}` : label}
        onClick={onToggle}
      >
        <i>{isVisible && <Check size={10} strokeWidth={3} aria-hidden="true" />}</i>
        <span>{label}</span>
      </button>
      {onPaint && <ColourPicker label={label} colour={colour} onPick={onPaint} />}
    </div>
  );
}

function useGroups(): Group[] {
  const { selectedWorkspaceId, userWorkspaces } = useWorkspace();
  const layers = useLayersShown();
  const { collections, toggleCollectionVisibility, handleSetCollectionColor } = useCollectionWays();
  const { alternar, pintar, tasksColor, eventsColor } = layers;
  const own: Group = {
    key: 'native',
    name: userWorkspaces.find(({ id }) => id === selectedWorkspaceId)?.name ?? 'Workspace',
    rows: [
      {
        key: 'tasks',
        label: traducir('Tasks'),
        colour: tasksColor ?? COLOR_MARCA,
        isVisible: layers.tasksVisible,
        onToggle: () => alternar('tasksVisible'),
        onPaint: (colour) => pintar('tasks', colour),
      },
      {
        key: 'events',
        label: traducir('Events'),
        colour: eventsColor,
        isVisible: layers.localVisible,
        onToggle: () => alternar('localVisible'),
        onPaint: (colour) => pintar('events', colour),
      },
      {
        key: 'recaps',
        label: traducir('Recaps'),
        colour: ROJO_DE_GRABACION,
        isVisible: layers.recapsVisible,
        onToggle: () => alternar('recapsVisible'),
      },
      {
        key: 'pomodoros',
        label: traducir('Pomodoros'),
        colour: PIZARRA,
        isVisible: layers.pomosVisible,
        onToggle: () => alternar('pomosVisible'),
      },
    ],
  };
  const accounts = new Map<string, Group>();
  for (const calendar of collections) {
    const name = calendar.account_name || traducir('Cuenta');
    const group = accounts.get(name) ?? { key: `acc:${name}`, name, rows: [] };
    group.rows.push({
      key: calendar.id,
      label: calendar.name,
      colour: calendar.color ?? COLOR_MARCA,
      hint: calendar.is_visible
        ? traducir('Si lo destildás, deja de verse y de avisarte en este workspace')
        : traducir('Destildado: no se ve ni te avisa en este workspace'),
      isVisible: calendar.is_visible,
      onToggle: () => toggleCollectionVisibility(calendar),
      onPaint: (colour) => handleSetCollectionColor(calendar, colour),
    });
    accounts.set(name, group);
  }
  return [own, ...accounts.values()];
}

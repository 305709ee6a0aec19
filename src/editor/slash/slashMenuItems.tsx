import { type DefaultReactSuggestionItem, getDefaultReactSlashMenuItems } from '@blocknote/react';
import { AlarmClock, CircleCheckBig, Flag, Pin, Sigma, Workflow } from 'lucide-react';
import { trackFeature } from '../../backend/analytics';
import { idiomaActual, traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { markerText, reminderPresets } from '../../records/lineMarkers';
import { insertAtCursor } from '../input/insertBlocks';
import type { RichEditor } from '../schema';
import { markLine } from './markLine';

type Item = DefaultReactSuggestionItem;

interface Options {
  query: string;
  simple: boolean;
  /** How a reminder will arrive. */
  reminderHint: string;
  noteDate?: string | undefined;
}

/** What the menu on "/" offers. */
export function slashMenuItems(editor: RichEditor, options: Options) {
  const { query, simple } = options;
  const base = getDefaultReactSlashMenuItems(editor).filter(
    (item) => !isLeftOut(item as Item & { key: string }, simple),
  );
  const marking = markingItems(editor, options);
  const items = simple ? [...marking, ...base] : [...base, ...marking, ...advancedItems(editor)];
  const wanted = query.toLowerCase();
  return items.filter(({ title, aliases = [] }) =>
    [title, ...aliases].some((name) => name.toLowerCase().includes(wanted)),
  );
}

const NOT_IN_NOTES = new Set(['table', 'image', 'video', 'audio', 'file', 'code_block', 'divider']);

const isLeftOut = ({ key }: { key: string }, simple: boolean) =>
  key === 'emoji' || (simple && NOT_IN_NOTES.has(key));

function markingItems(editor: RichEditor, { reminderHint, noteDate }: Options): Item[] {
  const group = traducir('Marcar como');
  const marking = (feature: string, marker: () => string) => ({
    group,
    onItemClick: () => {
      markLine(editor, marker().trim());
      trackFeature(feature, { action: 'slash' });
    },
  });
  return [
    {
      title: traducir('Tarea'),
      subtext: traducir('Queda declarada como pendiente, sin depender de la IA'),
      aliases: ['tarea', 'task', 'todo', 'pendiente', 'hacer', 'checklist'],
      icon: <CircleCheckBig size={18} />,
      ...marking('declared_task', () => markerText('T')),
    },
    {
      title: traducir('Recordatorio'),
      subtext: reminderHint,
      aliases: ['recordatorio', 'recordame', 'reminder', 'avisame', 'alarma', 'aviso', 'hora'],
      icon: <AlarmClock size={18} />,
      // Past 23:30 the next half hour is tomorrow's, and says so. So does each in the note of another day.
      ...marking('reminder', () => {
        const now = new Date();
        const [{ instante } = {}] = reminderPresets(now);
        return markerText('R', {
          instante,
          noteDate: noteDate ?? isoDay(now),
          wholeDay: idiomaActual() === 'en',
        });
      }),
    },
    {
      title: traducir('Ya hecho'),
      subtext: traducir('Algo que ya pasó: se entregó, se cerró, salió'),
      aliases: [
        ...['ya hecho', 'yahecho', 'hito', 'milestone', 'logro', 'hecho', 'entregado'],
        ...['terminado', 'lanzamiento'],
      ],
      icon: <Flag size={18} />,
      ...marking('declared_milestone', () => markerText('M')),
    },
    {
      title: traducir('Decisión'),
      subtext: traducir('Algo que se decidió y desde ahora vale'),
      aliases: [
        ...['decision', 'decisión', 'definicion', 'definición', 'definition', 'decidimos'],
        'acuerdo',
      ],
      icon: <Pin size={18} />,
      ...marking('declared_definition', () => markerText('D')),
    },
  ];
}

function advancedItems(editor: RichEditor): Item[] {
  const group = traducir('Avanzado');
  return [
    {
      title: traducir('Diagrama Mermaid'),
      subtext: traducir('Flowchart, secuencia, Gantt, etc.'),
      aliases: ['mermaid', 'diagrama', 'diagram', 'flowchart', 'grafico', 'gráfico'],
      icon: <Workflow size={18} />,
      group,
      onItemClick: () => insertAtCursor(editor, [{ type: 'mermaid' }]),
    },
    {
      title: traducir('Fórmula matemática'),
      subtext: traducir('Se dibuja a partir de LaTeX'),
      aliases: [
        ...['math', 'latex', 'formula', 'fórmula', 'ecuacion', 'ecuación', 'matematica'],
        'matemática',
      ],
      icon: <Sigma size={18} />,
      group,
      onItemClick: () => insertAtCursor(editor, [{ type: 'math' }]),
    },
  ];
}

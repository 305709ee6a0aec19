import { X } from 'lucide-react';
import { traducir } from '../../../i18n';
import { largoDeRango } from '../../../records/durations';
import { useCalendarData } from '../../contexts';
import { heightOf } from '../../week/geometry';
import { COLORES_DE_BLOQUE } from '../blocks';
import { usePlanner } from '../context';
import { type Rango, textoDeRango } from '../minutes';
import type { PlannerBlock } from '../placement';
import { plannerOwner, withoutProposal } from '../session/session';
import styles from './PlannerMarks.module.css';
import { useBlockDrag } from './useBlockDrag';

const placeOf = ([start, end]: Rango) => ({
  top: heightOf(start),
  height: heightOf(end - start),
});

/** What the hours of a day are good for, behind everything in it. */
export function PlannerZones() {
  const { zones } = usePlanner();
  const { startMin, endMin, deep, deepPlan, lunch, dip, shallow, buffer } = zones;
  const drawn: [kind: string, ranges: readonly (Rango | null)[]][] = [
    [
      'fuera',
      [
        [0, startMin],
        [endMin, 24 * 60],
      ],
    ],
    ['pico', [deep]],
    ['hondo', deepPlan],
    ['comer', [lunch]],
    ['caida', [dip]],
    ['liviano', shallow],
    ['aire', [buffer]],
  ];
  return (
    <div className={styles.zones} aria-hidden="true">
      {drawn.flatMap(([kind, ranges]) =>
        ranges.map((range) =>
          range && largoDeRango(range) > 0 ? (
            <i key={`${kind} ${range[0]}`} data-zona={kind} style={placeOf(range)} />
          ) : null,
        ),
      )}
    </div>
  );
}

/** The same beside the hours, by name. */
export function PlannerRail() {
  const { deep, lunch, dip, shallow, buffer, wave } = usePlanner().zones;
  const { shallow: light, lunch: meal, dip: low, buffer: air } = COLORES_DE_BLOQUE;
  const bars: [label: string, color: string, range: Rango | null][] = [
    [traducir('Pico'), COLORES_DE_BLOQUE.deep, deep],
    [traducir('Comer'), meal, lunch],
    [traducir('Bajón'), low, dip],
    ...shallow.map((range): [string, string, Rango] => [
      wave && range[0] >= wave[0] ? traducir('Ola') : traducir('Liviano'),
      light,
      range,
    ]),
    [traducir('Aire'), air, buffer],
  ];
  return (
    <div className={styles.rail} aria-hidden="true">
      {bars.map(([label, color, range]) =>
        range && heightOf(largoDeRango(range)) > 4 ? (
          <i key={`${label} ${range[0]}`} style={{ ...placeOf(range), color }}>
            {heightOf(largoDeRango(range)) > 52 && <span>{label}</span>}
          </i>
        ) : null,
      )}
    </div>
  );
}

/** What is proposed for a day. It isn't in the calendar yet. */
export function ProposedBlocks({ day }: { day: string }) {
  const { session } = usePlanner();
  return session?.proposals
    .filter(({ dateStr }) => dateStr === day)
    .map((block) => <ProposedBlock key={block.taskId} block={block} />);
}

const SHORTEST = 16;
const TWO_LINES = 28;

function ProposedBlock({ block }: { block: PlannerBlock }) {
  const { session, change } = usePlanner();
  const { taskById } = useCalendarData();
  const { start, end } = useBlockDrag();
  const { taskId, startMin, durMin, pisa } = block;
  const task = taskById.get(taskId);
  if (!session || !task) return null;
  const isFollowed = plannerOwner(session, task) === 'otro';
  const hours = textoDeRango([startMin, startMin + durMin]);
  const title = [
    isFollowed && `${traducir('Seguimiento (lo ejecuta otro)')} — `,
    `${task.title} — ${hours} ${traducir('(propuesta)')}`,
    pisa && ` · ${traducir('pisa {{n}}′ de lo que ya estaba', { n: pisa })}`,
  ];
  const about = pisa
    ? `${traducir('Pisa {{n}}′', { n: pisa })} · `
    : isFollowed
      ? `${traducir('Seguimiento')} · `
      : '';
  const height = Math.max(heightOf(durMin) - 2, SHORTEST);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it is also moved by its length and taken out in the panel.
    <div
      className={styles.block}
      style={{ top: heightOf(startMin), height }}
      title={title.filter(Boolean).join('')}
      data-pisa={pisa ? '' : undefined}
      data-sigue={isFollowed ? '' : undefined}
      data-arrastra={session.applying ? undefined : 'tarea'}
      draggable={!session.applying}
      onDragStart={({ dataTransfer }) => {
        dataTransfer.setData('text/plain', task.title);
        start(taskId, durMin);
      }}
      onDragEnd={end}
    >
      <b>{task.title}</b>
      {height > TWO_LINES && <span>{`${about}${hours}`}</span>}
      {!session.applying && (
        <button
          type="button"
          title={traducir('Sacarla de la propuesta')}
          aria-label={`${traducir('Sacarla de la propuesta')}: ${task.title}`}
          onClick={(press) => {
            press.stopPropagation();
            change((before) => withoutProposal(before, taskId));
          }}
        >
          <X size={11} aria-hidden="true" />
        </button>
      )}
    </div>
  );
}

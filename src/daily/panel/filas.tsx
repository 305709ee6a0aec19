import { Ban, CalendarDays, Check, Clock } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { ignoreKey } from '../../backend/ignoredMarks';
import { intelMarkStyle } from '../../editor/marks/look';
import { entityPillStyle } from '../../entities/pillStyle';
import { traducir } from '../../i18n';
import { ambiguityLevel } from '../../records/ambiguity';
import { cuandoDice, type DayReminder } from '../../records/lines/reminders';
import type { FoundDate, IntelligenceItem } from '../../records/lines/types';
import { ambiguityLabel, ambiguityReason } from '../../taskPieces/ambiguity';
import { MarcaUrgente } from '../../taskPieces/badges/urgency';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { urgencyHint } from '../../taskPieces/urgency';
import { IconButton } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import { useTheme } from '../../ui/theme';
import { type EstadosDelDia, estadoDeRenglon, tareaDelRenglon } from '../lines/lineStates';
import { abrirEnTareas } from '../lines/useTareaDeRenglon';
import type { AtlasIndex } from '../names/atlasIndex';
import { tipoDe } from '../names/atlasIndex';
import styles from './filas.module.css';
import { IntelMarkPill } from './IntelMarkPill';
import type { Ocultos } from './useOcultos';
import type { Ticks } from './useTicks';

/** What the rows of a day share. */
export interface DiaDelPanel {
  date: string;
  estados: EstadosDelDia;
  atlas: AtlasIndex;
  ocultos: Ocultos;
  ticks: Ticks;
  isReadOnly: boolean;
}

interface FilaProps {
  item: IntelligenceItem;
  num: number;
  day: DiaDelPanel;
}

export function FilaDeTarea({ item, num, day }: FilaProps) {
  const { date, estados, atlas, ocultos, ticks, isReadOnly } = day;
  const { text, urgent, dates } = item;
  const [isFilling, setFilling] = useState(false);
  const isHidden = ocultos.ocultos.has(ignoreKey('task', text));
  const estado = isHidden ? 'cancelada' : ticks.estadoDe(text);
  const isDone = estado === 'hecha';
  const taskId = isHidden ? null : tareaDelRenglon(estados, text);

  const named = [item.relatedPersons, item.relatedOrganizations, item.relatedProjects].flat();
  const judged = { ...item, ancla: named.some((name) => name && atlas.find(name)) };
  const ambiguity = estado ? null : ambiguityLevel(judged);
  const reason = ambiguity && ambiguityReason(judged);
  const urgency = estado ? null : urgencyHint({ text, dates: completas(dates), urgent });
  return (
    <div className={styles.row} data-hecha={isDone || undefined}>
      <IntelMarkPill
        cls="T"
        num={num}
        texto={text}
        fecha={date}
        estado={estado}
        ambiguity={ambiguity}
        motivo={[reason, urgency].filter(Boolean).join(' · ') || null}
      />
      <div className={styles.body}>
        <Texto text={text} taskId={taskId}>
          {urgency && <MarcaUrgente size={11} title={urgency} />}
        </Texto>
        {ambiguity && (
          <small title={reason ?? undefined} className={styles.ambiguous}>
            {ambiguityLabel(ambiguity)}
          </small>
        )}
        <Detalles item={item} atlas={atlas} />
      </div>
      <RowName value={text}>
        <span className={styles.actions} data-fijas={isDone || isFilling || undefined}>
          {taskId !== null && (!estado || isDone) && (
            <TaskDoneButton
              size={16}
              allowUndo={!isReadOnly}
              soloLectura={isReadOnly}
              isConfirmed={isDone}
              onPendiente={setFilling}
              onConfirm={() => ticks.alternar(text)}
            />
          )}
          <Ocultar kind="task" text={text} ocultos={ocultos} />
        </span>
      </RowName>
    </div>
  );
}

const completas = (dates: IntelligenceItem['dates'] = []) =>
  dates.map(({ normalized = null }) => ({ normalized }));

/** A decision or something already done. */
export function FilaSimple({ item, num, day, cls }: FilaProps & { cls: 'D' | 'M' }) {
  const { date, atlas, ocultos } = day;
  return (
    <div className={styles.row} data-pasado={cls === 'M' || undefined}>
      <IntelMarkPill cls={cls} num={num} texto={item.text} fecha={date} />
      <div className={styles.body}>
        <Texto text={item.text} taskId={null} />
        <Detalles item={item} atlas={atlas} />
      </div>
      <RowName value={item.text}>
        <span className={styles.actions}>
          <Ocultar kind={cls === 'D' ? 'def' : 'wlog'} text={item.text} ocultos={ocultos} />
        </span>
      </RowName>
    </div>
  );
}

interface FilaDeRecordatorioProps {
  reminder: DayReminder;
  hasRung: boolean;
  num: number;
  day: DiaDelPanel;
}

export function FilaDeRecordatorio({ reminder, hasRung, num, day }: FilaDeRecordatorioProps) {
  const { texto } = reminder;
  const { isDark } = useTheme();
  const estado = estadoDeRenglon(day.estados, texto)?.estado ?? (hasRung ? 'sonado' : null);
  const taskId = tareaDelRenglon(day.estados, texto);
  const mark = { cls: 'R' as const, num, estado, declarado: true };
  return (
    <div className={styles.row} title={avisoDe(reminder, estado, hasRung)}>
      <IntelMarkPill
        {...mark}
        texto={texto}
        fecha={day.date}
        estadoDeLinea={hasRung ? 'sonado' : null}
      />
      <div className={styles.body}>
        <Texto text={texto} taskId={taskId} />
      </div>
      <span
        className={styles.time}
        style={{ color: intelMarkStyle({ ...mark, dark: isDark }).color }}
      >
        <Clock size={10} aria-hidden="true" />
        {cuandoDice(reminder)}
      </span>
    </div>
  );
}

function avisoDe({ fecha, dia, hora }: DayReminder, estado: string | null, hasRung: boolean) {
  if (estado === 'cancelada') return traducir('Cancelado');
  if (estado === 'hecha') return traducir('Hecho');
  const day = fecha ?? dia;
  if (hasRung) {
    return day
      ? traducir('Te avisó el {{day}} a las {{hora}}', { day, hora })
      : traducir('Te avisó a las {{hora}}', { hora });
  }
  return day
    ? traducir('Te va a avisar el {{day}} a las {{hora}}', { day, hora })
    : traducir('Te va a avisar a las {{hora}}', { hora });
}

interface TextoProps {
  text: string;
  /** Under which the line shows among the tasks. */
  taskId: number | string | null;
  children?: ReactNode;
}

const Texto = ({ text, taskId, children }: TextoProps) =>
  taskId === null ? (
    <span className={styles.text}>
      {children} {text}
    </span>
  ) : (
    <button
      type="button"
      className={styles.text}
      title={traducir('Abrir en Tareas')}
      onClick={() => abrirEnTareas(taskId)}
    >
      {children} {text}
    </button>
  );

/** The days that a line names, and whom and what of the atlas. */
const Detalles = ({ item, atlas }: Pick<DiaDelPanel, 'atlas'> & { item: IntelligenceItem }) => (
  <span className={styles.details}>
    {item.dates?.map((date) => (
      <DetectedDateChip key={date.text} {...date} />
    ))}
    <ItemEntityChips item={item} atlas={atlas} />
  </span>
);

const DetectedDateChip = ({ text, temporality }: Partial<FoundDate>) => (
  <i data-pasada={temporality === 'pasado' || undefined}>
    <CalendarDays size={10} aria-hidden="true" />
    {text}
  </i>
);

function ItemEntityChips({ item, atlas }: Pick<DiaDelPanel, 'atlas'> & { item: IntelligenceItem }) {
  const { isDark } = useTheme();
  const { relatedPersons, relatedOrganizations, relatedProjects, relatedEntities } = item;
  const names = [relatedPersons, relatedOrganizations, relatedProjects, relatedEntities].flat();
  const entities = new Set(names.flatMap((name = '') => atlas.find(name) ?? []));
  return [...entities].map((entity) => (
    <span key={entity.id} style={entityPillStyle(tipoDe(entity), isDark, { tamano: 'sm' })}>
      {entity.canonical_name}
    </span>
  ));
}

const NOMBRES = {
  task: [traducir('Ignorar task'), traducir('Restaurar task')],
  def: [traducir('Ignorar decisión'), traducir('Restaurar decisión')],
  wlog: [traducir('Ignorar milestone'), traducir('Restaurar milestone')],
} as const;

interface OcultarProps {
  kind: keyof typeof NOMBRES;
  text: string;
  ocultos: Ocultos;
}

function Ocultar({ kind, text, ocultos: { ocultos, alternar } }: OcultarProps) {
  const key = ignoreKey(kind, text);
  const isHidden = ocultos.has(key);
  if (!alternar) return null;
  return (
    <IconButton size="sm" label={NOMBRES[kind][isHidden ? 1 : 0]} onClick={() => alternar(key)}>
      {isHidden ? <Check size={12} /> : <Ban size={12} />}
    </IconButton>
  );
}

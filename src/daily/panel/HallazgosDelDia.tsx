import { Check } from 'lucide-react';
import { useMemo } from 'react';
import { traducir } from '../../i18n';
import type { DayFindings } from '../../records/lines/findings';
import { instanteDeRecordatorio, leerRecordatorios } from '../../records/lines/reminders';
import { EstadoVacio, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { esSoloUnNombre } from '../closing/revision';
import { useDayLines, useLineas } from '../lines/context';
import { useClosure } from '../lines/useClosure';
import { useReminderTick } from '../lines/useReminderTick';
import { completeRelatedEntities } from '../names/completeRelatedEntities';
import { conQuienes } from '../names/matchNames';
import { useAtlasIndex } from '../names/useAtlasIndex';
import { useDisambiguation } from '../names/useDisambiguation';
import { useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { findingsOfClosure } from './closureItems';
import { EtiquetasDelDia } from './EtiquetasDelDia';
import { type DiaDelPanel, FilaDeRecordatorio, FilaDeTarea, FilaSimple } from './filas';
import styles from './HallazgosDelDia.module.css';
import { PieDelPanel } from './PieDelPanel';
import { SeccionDelPanel } from './SeccionDelPanel';
import { type Ocultos, useOcultos } from './useOcultos';
import { useTicks } from './useTicks';

const NADA: DayFindings = { tasks: [], definitions: [], worklog: [], entities: {} };

/** Whom a day names, what there is to do, and what was decided and done. Of a closed day, what was saved. */
export function HallazgosDelDia({ day }: { day: DayNote }) {
  const { workspaceId, isReadOnly, isMonthFirst } = useDailyScreen();
  const { entidades, estadosDe } = useLineas();
  const { renglones: text, reading } = useDayLines(day);
  const closed_at = useDayFact(day, (view) => view.closed_at ?? null);
  const closure_id = useDayFact(day, (view) => view.closure_id ?? null);
  const closure = useClosure({ closed_at, closure_id });
  const atlas = useAtlasIndex(workspaceId, entidades);
  const estados = estadosDe(day.date);
  const ocultos = useOcultos(workspaceId, day.date, isReadOnly);
  const ticks = useTicks(day.date, estados);
  const now = useReminderTick(text, day.date);

  const isClosed = Boolean(closed_at);
  const saved = useMemo(
    () => (closure.data ? findingsOfClosure(closure.data) : NADA),
    [closure.data],
  );
  const written = isClosed ? saved : reading;
  const { entities } = written;
  const quienes = useDisambiguation(workspaceId, day.date, entities, entidades, text);
  const { resolution, respuestas } = quienes;
  const found = useMemo(() => {
    const complete = (items: typeof written.tasks) =>
      items.map((item, index) => {
        // By its words: a row that is being ticked off stays itself when lines come and go above it.
        const before = items.slice(0, index).filter(({ text }) => text === item.text).length;
        const meant = conQuienes(item, resolution, respuestas);
        const shown = completeRelatedEntities(meant, atlas);
        return { item: shown, num: index + 1, key: `${item.text} ${before}` };
      });
    return {
      tasks: complete(written.tasks).filter(({ item }) => !esSoloUnNombre(item.text, atlas)),
      definitions: complete(written.definitions),
      worklog: complete(written.worklog),
    };
  }, [written, resolution, respuestas, atlas]);
  const reminders = useMemo(() => leerRecordatorios(text), [text]);
  const shared: DiaDelPanel = { date: day.date, estados, atlas, ocultos, ticks, isReadOnly };
  const { tasks, definitions, worklog } = found;
  const counts = [tasks, definitions, worklog, reminders, ...Object.values(entities)];
  const isEmpty = counts.every((list) => list.length === 0);

  return (
    <>
      <div className={styles.content}>
        {isClosed && closure.isPending && (
          <p role="status" className={styles.note}>
            <Spinner size="xs" /> {traducir('Cargando datos guardados...')}
          </p>
        )}
        {isClosed && closure.isError && (
          <NoSePudoLeer
            texto={traducir('No se pudo leer lo que se guardó al cerrar el día.')}
            onReintentar={closure.refetch}
          />
        )}
        {closure.data && (
          <p className={styles.saved}>
            <Check size={12} aria-hidden="true" /> {traducir('Datos guardados del cierre')}
          </p>
        )}
        {isEmpty && !isClosed && (
          <EstadoVacio
            compact
            title={
              isReadOnly
                ? traducir('En este día no hay nada para analizar')
                : traducir('Escribí algo para analizar el día')
            }
          />
        )}
        <EtiquetasDelDia
          key={day.date}
          entities={entities}
          quienes={quienes}
          text={text}
          isClosed={isClosed}
          ocultos={ocultos}
          atlas={atlas}
        />
        {tasks.length + reminders.length > 0 && (
          <SeccionDelPanel titulo="Tasks" cuenta={tasks.length + reminders.length}>
            {reminders.map((reminder, index) => (
              <FilaDeRecordatorio
                key={`${reminder.hora} ${reminder.texto}`}
                reminder={reminder}
                num={index + 1}
                day={shared}
                hasRung={
                  (instanteDeRecordatorio(reminder, { day: day.date, isMonthFirst }) ?? Infinity) <=
                  now
                }
              />
            ))}
            {tasks.map(({ key, item, num }) => (
              <FilaDeTarea key={key} item={item} num={num} day={shared} />
            ))}
          </SeccionDelPanel>
        )}
        {definitions.length > 0 && (
          <SeccionDelPanel titulo="Decisions" cuenta={definitions.length}>
            {definitions.map(({ key, item, num }) => (
              <FilaSimple key={key} cls="D" item={item} num={num} day={shared} />
            ))}
          </SeccionDelPanel>
        )}
        {worklog.length > 0 && (
          <SeccionDelPanel titulo="Milestones" cuenta={worklog.length}>
            {worklog.map(({ key, item, num }) => (
              <FilaSimple key={key} cls="M" item={item} num={num} day={shared} />
            ))}
          </SeccionDelPanel>
        )}
        <Ignorados ocultos={ocultos} />
      </div>
      <PieDelPanel date={day.date} isClosed={isClosed} isBlank={!text.trim()} />
    </>
  );
}

function Ignorados({ ocultos: { ocultos, alternar } }: { ocultos: Ocultos }) {
  if (ocultos.size === 0) return null;
  return (
    <SeccionDelPanel titulo={traducir('Ignorados')} cuenta={ocultos.size} plegada>
      {[...ocultos].map((key) => (
        <div key={key} className={styles.ignored}>
          <span>{key.charAt(0).toUpperCase() + key.slice(1)}</span>
          {alternar && (
            <button
              type="button"
              title={traducir('Restaurar etiqueta')}
              onClick={() => alternar(key)}
            >
              {traducir('Restaurar')}
            </button>
          )}
        </div>
      ))}
    </SeccionDelPanel>
  );
}

/*
 * Lets the person pick tasks for the week shown, into impact levels that hold a limited number
 * each. The tasks are grouped by tareasParaPlanificar, thinned of those set aside, and drawn as
 * rows. A press in a row writes the pick into the planner's session, and the counters, the row
 * colours and the button that goes on are worked out from there again. A full level takes no
 * further pick and opens a popover in the row instead. Changed quotas go to the preferences, not
 * to the session.
 */
import { Archive, CalendarClock, Eye, EyeOff, Minus, Plus, Users } from 'lucide-react';
import { type CSSProperties, useMemo, useState } from 'react';
import { traducir } from '../../../i18n';
import { addDays } from '../../../records/days';
import { esBacklog, esProvisoria, type ScreenTask } from '../../../records/task';
import { esSoloLectura } from '../../../records/taskReadOnly';
import { MarcaDeUrgencia } from '../../../taskPieces/badges/urgency';
import { estaApartada, motivoDePostergacion } from '../../../taskPieces/planning';
import { useTaskOverlays, useTasksData } from '../../../tasks/elsewhere';
import { Button } from '../../../ui/Button';
import { bottomFoot } from '../../../ui/bottomNotices';
import { EstadoVacio } from '../../../ui/kit';
import { useTheme } from '../../../ui/theme';
import { useFocusIfLost } from '../../../ui/useFocusIfLost';
import { useCalendarNow, useCalendarPlace } from '../../contexts';
import { type Bucket, NIVELES_IMPACTO } from '../buckets';
import { bordeDeTarea, CUBETAS_DEL_PLANIFICADOR, tareasParaPlanificar } from '../candidates';
import { usePlanner } from '../context';
import { SeccionDelPlanificador } from '../energy/SeccionDelPlanificador';
import { bucketOf, cuotaCambiada, cuotaDe, pickedIds, withPick } from '../session/session';
import styles from './Planner.module.css';
import { PopoverDeCubetaLlena } from './PopoverDeCubetaLlena';
import own from './QueEntra.module.css';
import { textoDeFecha } from './text';

/**
 * Taken from the list of groups itself, so that a group added or removed there changes this type,
 * too.
 */
type Cubeta = (typeof CUBETAS_DEL_PLANIFICADOR)[number]['key'];

/** What enters the week, within what fits one. */
export function PasoQueEntra() {
  const { session, placedTaskIds: agendadas, closePlanner, change } = usePlanner();
  const { visibles } = useTasksData();
  const { today: hoyISO } = useCalendarNow();
  const { calendarWeek } = useCalendarPlace();
  const begin = useFocusIfLost<HTMLDivElement>();
  const [verApartadas, setVerApartadas] = useState(false);
  // Six days on, not seven: the first day counts, so this is the last day of the same week.
  const finSemanaISO = addDays(calendarWeek, 6);
  // Picks are no dependency here, so choosing a task does not group the whole list again. Only the
  // tasks, what is already placed, or the dates do.
  const groups = useMemo(
    () => tareasParaPlanificar(visibles, { agendadas, hoyISO, finSemanaISO }),
    [visibles, agendadas, hoyISO, finSemanaISO],
  );
  if (!session) return null;
  // ISO dates compare as text in calendar order. The current week has begun, so it is not ahead,
  // unless today is before its first day.
  const isAhead = calendarWeek > hoyISO;
  // For a week ahead, postponement is judged on that week's first day, otherwise on today. So a
  // task put off until next week can come back once that week is on screen. A picked task is never
  // aside: it would vanish from the list while still taking up a place in its level.
  const isAside = (task: ScreenTask) =>
    estaApartada(task, isAhead ? calendarWeek : hoyISO) &&
    bucketOf(session, String(task.id)) === null;
  // Counted before anything is hidden, so the number on the button stays the same whether those
  // tasks are shown or not.
  const aside = Object.values(groups).flat().filter(isAside).length;
  // A group whose tasks are all hidden drops out with its heading. When no group is left, the
  // empty state takes over, and the count above decides which of its two texts fits.
  const shown = CUBETAS_DEL_PLANIFICADOR.map((group) => ({
    ...group,
    tasks: groups[group.key].filter((task) => verApartadas || !isAside(task)),
  })).filter(({ tasks }) => tasks.length > 0);
  // Counts the picks of the session, not the rows on screen. At zero the button that goes on is
  // disabled.
  const picked = pickedIds(session).length;
  return (
    <>
      <div ref={begin} tabIndex={-1} className={styles.intro}>
        <SeccionDelPlanificador
          title={traducir('Paso 1 · Qué entra')}
          hint={traducir(
            'Una semana entra en una cuota. Lo que no entra, se posterga. Ajustala con − y + si la tuya no es 1-3-5.',
          )}
        >
          <Cuotas />
        </SeccionDelPlanificador>
        {aside > 0 && (
          <button
            type="button"
            className={own.aside}
            title={
              verApartadas
                ? traducir('Volver a esconder el backlog y lo postergado')
                : traducir('Mostrarlas apagadas para poder devolverlas con el botón secundario')
            }
            aria-pressed={verApartadas}
            onClick={() => setVerApartadas(!verApartadas)}
          >
            {verApartadas ? <EyeOff size={13} /> : <Eye size={13} />}
            {verApartadas ? traducir('Ocultar las apartadas') : traducir('Ver las apartadas')}
            <i>{aside}</i>
          </button>
        )}
      </div>
      <div className={styles.list}>
        {shown.length === 0 && (
          <EstadoVacio
            compact
            title={
              aside > 0
                ? traducir(
                    'Todo lo que quedaba está apartado: en el backlog o postergado para la semana que viene.',
                  )
                : traducir('No hay tareas pendientes para planificar.')
            }
          />
        )}
        {shown.map(({ key, icon: Icon, label, hint, tasks }) => (
          <section key={key} aria-label={label}>
            <h4
              className={own.group}
              title={hint}
              data-vencidas={key === 'vencidas' ? '' : undefined}
            >
              <Icon size={13} aria-hidden="true" />
              {label}
              <i>{tasks.length}</i>
            </h4>
            <ul>
              {tasks.map((task) => (
                <Candidata key={task.id} task={task} group={key} isAside={isAside(task)} />
              ))}
            </ul>
          </section>
        ))}
      </div>
      <footer ref={bottomFoot} className={styles.foot}>
        <Button onClick={closePlanner}>{traducir('Cancelar')}</Button>
        <Button
          variant="primary"
          className={styles.onwards}
          disabled={picked === 0}
          onClick={() => change((before) => ({ ...before, step: 'ubicar' }))}
        >
          {traducir('Seguir ({{n}})', { n: picked })}
        </Button>
      </footer>
    </>
  );
}

/**
 * React's style type knows no custom properties, hence the cast. The stylesheet reads the colour
 * as --own.
 */
const inColour = (color: string) => ({ '--own': color }) as CSSProperties;

/** How much of each kind fits a week. */
function Cuotas() {
  const { session, prefs, changePrefs } = usePlanner();
  const cuota = cuotaDe(prefs);
  return (
    <ul className={own.quotas}>
      {NIVELES_IMPACTO.map(({ key, label, color }) => {
        const picked = session?.picks[key].length ?? 0;
        // Both neighbouring quotas are worked out while drawing. A missing result disables its
        // button, and a present one is what a press saves, so the two cannot disagree.
        const less = cuotaCambiada(cuota, key, -1, picked);
        const more = cuotaCambiada(cuota, key, 1, picked);
        // Replaces the quota as a whole and leaves the other preferences as they are. Without a
        // next quota it does nothing.
        const set = (next: typeof less) =>
          next && changePrefs((before) => ({ ...before, cuota: next }));
        return (
          <li key={key} style={inColour(color)}>
            <span className={own.letter}>{label.charAt(0)}</span>
            <b>{label}</b>
            <i data-llena={picked >= cuota[key] ? '' : undefined}>
              {picked}/{cuota[key]}
            </i>
            <button
              type="button"
              className={own.step}
              aria-label={`${label}: ${traducir('Aceptar uno menos')}`}
              title={traducir('Aceptar uno menos')}
              disabled={!less}
              onClick={() => set(less)}
            >
              <Minus size={12} aria-hidden="true" />
            </button>
            <button
              type="button"
              className={own.step}
              aria-label={traducir('Aceptar un {{nivel}} más por semana', {
                nivel: label.toLowerCase(),
              })}
              title={traducir('Aceptar un {{nivel}} más por semana', {
                nivel: label.toLowerCase(),
              })}
              disabled={!more}
              onClick={() => set(more)}
            >
              <Plus size={12} aria-hidden="true" />
            </button>
          </li>
        );
      })}
    </ul>
  );
}

interface CandidataProps {
  task: ScreenTask;
  /**
   * Only touches the date: 'vencidas' marks it as overdue, and 'semana' is passed on to
   * textoDeFecha.
   */
  group: Cubeta;
  /**
   * Decided by the parent, since it depends on the week on screen and the picks as well as on the
   * task.
   */
  isAside: boolean;
}

function Candidata({ task, group, isAside }: CandidataProps) {
  const { session, prefs, change, proximaSemana } = usePlanner();
  const { abrirMenu } = useTaskOverlays();
  const { isDark } = useTheme();
  // The full level whose popover is open in this row, or null. It is also the popover's key, so
  // going from one full level to another mounts a fresh one.
  const [full, setFull] = useState<Bucket | null>(null);
  const id = String(task.id);
  const bucket = session && bucketOf(session, id);
  const cuota = cuotaDe(prefs);
  // The two added digits are the alpha of a hex colour: 1f is 31 of 255, about 12 percent. The
  // level's colour must therefore be written with six hex digits. An unpicked task keeps its usual
  // background.
  const background = bucket ? `${bucket.color}1f` : bordeDeTarea(task, isDark).fondo;
  return (
    <li
      className={own.candidate}
      data-apartada={isAside ? '' : undefined}
      style={{ background }}
      onContextMenu={(press) => {
        // Returns before preventDefault, so the browser's own menu still opens on provisional and
        // read-only tasks.
        if (esProvisoria(task) || esSoloLectura(task)) return;
        press.preventDefault();
        abrirMenu(task, { x: press.clientX, y: press.clientY }, { postergar: proximaSemana });
      }}
    >
      {isAside && <PorQueApartada task={task} />}
      <MarcaDeUrgencia task={task} />
      {task.sharedViaPerson && (
        <span
          role="img"
          aria-label={traducir('Te llegó por una persona vinculada: la ejecuta otro')}
          title={traducir('Te llegó por una persona vinculada: la ejecuta otro')}
        >
          <Users size={12} aria-hidden="true" />
        </span>
      )}
      <span className={styles.title} data-elegida={bucket ? '' : undefined}>
        {task.title}
      </span>
      {task.due_date && (
        <time dateTime={task.due_date} data-vencida={group === 'vencidas' ? '' : undefined}>
          {textoDeFecha(task.due_date, group === 'semana')}
        </time>
      )}
      <span className={own.buckets}>
        {NIVELES_IMPACTO.map(({ key, label, hint, color }) => {
          const isHere = bucket?.key === key;
          // The level a task is already in does not count as full for it. With a quota of 3 and
          // three picks, a fourth task finds the level full, while the three inside can still
          // press it.
          const isFull = !isHere && (session?.picks[key].length ?? 0) >= cuota[key];
          const about = isFull
            ? traducir('{{nivel}}: completo ({{n}}) — mirá qué sale', {
                nivel: label,
                n: cuota[key],
              })
            : `${label} — ${hint}`;
          return (
            <button
              key={key}
              type="button"
              className={own.bucket}
              style={inColour(color)}
              title={about}
              aria-label={`${task.title}: ${about}`}
              aria-pressed={isHere}
              data-llena={isFull ? '' : undefined}
              onClick={() => {
                // A full level only opens the popover and leaves the picks alone. Any other press
                // closes an open popover and hands the pick to withPick, also when the task is
                // already in that level.
                setFull(isFull ? key : null);
                if (!isFull) change((before) => withPick(before, id, key));
              }}
            >
              {label.charAt(0)}
            </button>
          );
        })}
        {full && (
          <PopoverDeCubetaLlena
            key={full}
            task={task}
            bucket={full}
            onCerrar={() => setFull(null)}
          />
        )}
      </span>
    </li>
  );
}

function PorQueApartada({ task }: { task: ScreenTask }) {
  const isBacklog = esBacklog(task);
  // The backlog comes first: a task that is in it and postponed as well shows only the backlog as
  // its reason.
  const why = isBacklog ? traducir('En el backlog') : motivoDePostergacion(task);
  const Icon = isBacklog ? Archive : CalendarClock;
  return (
    <span role="img" aria-label={why} title={why}>
      <Icon size={12} aria-hidden="true" />
    </span>
  );
}

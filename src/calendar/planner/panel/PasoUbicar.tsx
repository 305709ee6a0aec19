/*
 * Turns the picked tasks into proposed blocks and has them accepted. The proposals live in the
 * planner's session: handleAutoPlace is asked for them, a row can take its own out, and one button
 * empties them all. Each row finds its block by task id and lets the person set owner and
 * duration, or drag the task. Only the accept button calls handlePlannerApply, and while
 * session.applying holds, the controls that would change the proposals are locked. Going back
 * changes only the step, so picks and proposals stay in the session.
 */
import { Check, Eye, GripVertical, Sparkles, User, X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { traducir } from '../../../i18n';
import { duracionBreve } from '../../../records/durations';
import { esProvisoria, type ScreenTask } from '../../../records/task';
import { MarcaDeUrgencia } from '../../../taskPieces/badges/urgency';
import { movimientoDeTareaCompleto } from '../../../taskPieces/moving';
import { useTaskOverlays } from '../../../tasks/elsewhere';
import { Button } from '../../../ui/Button';
import { bottomFoot } from '../../../ui/bottomNotices';
import { setDraggedConcept } from '../../../ui/drag';
import { useTheme } from '../../../ui/theme';
import { useFocusIfLost } from '../../../ui/useFocusIfLost';
import { useCalendarData, useCalendarHost } from '../../contexts';
import { DUENOS_DE_BLOQUE, NIVELES_IMPACTO, opcionesDeDuracion } from '../buckets';
import { bordeDeTarea } from '../candidates';
import { usePlanner } from '../context';
import { SeccionDelPlanificador } from '../energy/SeccionDelPlanificador';
import { useBlockDrag } from '../grid/useBlockDrag';
import { aHora } from '../minutes';
import { diaCortoDeFecha, type PlannerBlock } from '../placement';
import {
  bucketOf,
  durationOf,
  pickedIds,
  plannerOwner,
  withDuration,
  withOwner,
  withoutProposal,
} from '../session/session';
import styles from './Planner.module.css';
import own from './Ubicar.module.css';

/** Lays what was chosen into the week. The calendar changes only when somebody accepts. */
export function PasoUbicar() {
  const planner = usePlanner();
  const { session, prefs, change, changePrefs, closePlanner, placedTaskIds, placing } = planner;
  const { taskById } = useCalendarData();
  const begin = useFocusIfLost<HTMLDivElement>();
  if (!session) return null;
  const { applying, proposals } = session;
  // An id without a task in taskById gives an empty array, which flatMap drops. The list keeps the
  // order of pickedIds but can be shorter than the number picked in the step before.
  const tasks = pickedIds(session).flatMap((id) => taskById.get(id) ?? []);
  // Anything but an explicit false counts as on, so preferences that never stored this choice plan
  // into free time only.
  const soloLibres = prefs.soloLibres !== false;
  // Proposals hold task ids as text, so the numbers or strings of the tasks go through String
  // before they are looked up.
  const proposed = new Set(proposals.map(({ taskId }) => taskId));
  // Neither proposed nor already in the calendar. Of five tasks with three proposals and one
  // placed before, one is left. The notice below also waits for a first proposal, or it would
  // complain before anything had been laid out.
  const unplaced = tasks.filter(
    ({ id }) => !proposed.has(String(id)) && !placedTaskIds.has(String(id)),
  );
  return (
    <>
      <div ref={begin} tabIndex={-1} className={styles.intro}>
        <SeccionDelPlanificador
          title={traducir('Paso 2 · Ubicar')}
          hint={traducir(
            'Se dibuja en gris sobre la semana. Movelas, sacalas o arrastrá las que falten: el calendario no cambia hasta que aceptes.',
          )}
        >
          <div className={own.place}>
            <Button
              variant={proposals.length === 0 ? 'primary' : 'secondary'}
              icon={<Sparkles size={14} />}
              busy={placing}
              disabled={applying}
              onClick={() => void planner.handleAutoPlace()}
            >
              {proposals.length === 0 ? traducir('Acomodar la semana') : traducir('Rehacer')}
            </Button>
            {proposals.length > 0 && (
              <Button
                variant="quiet"
                disabled={applying}
                onClick={() => change((before) => ({ ...before, proposals: [] }))}
              >
                {traducir('Vaciar')}
              </Button>
            )}
          </div>
          <label className={own.free} data-libres={soloLibres ? '' : undefined}>
            <input
              type="checkbox"
              checked={soloLibres}
              disabled={applying}
              onChange={({ target }) =>
                changePrefs((before) => ({ ...before, soloLibres: target.checked }))
              }
            />
            <span>
              <b>{traducir('Usar sólo espacios libres')}</b>
              {soloLibres
                ? traducir(
                    'No pisa nada de lo agendado —de este workspace ni de los otros—. Lo que no entra queda sin ubicar.',
                  )
                : traducir(
                    'Si no hay hueco, la mete igual donde menos pise. Vas a ver qué se superpone y decidís vos.',
                  )}
            </span>
          </label>
          <div className={own.owners}>
            {DUENOS_DE_BLOQUE.map(({ key, corto, color }) => {
              // Goes over all chosen tasks, including those already placed and those without a
              // block, so the counts add up to the length of the list as long as each owner is
              // among these keys.
              const theirs = tasks.filter((task) => plannerOwner(session, task) === key);
              // Adds up the durations the session gives, not the lengths of the blocks. Two tasks
              // of 30 and 60 minutes show as 90, put into short form by duracionBreve.
              const minutes = theirs.reduce((sum, task) => sum + durationOf(session, task), 0);
              return (
                <span
                  key={key}
                  style={{ '--own': color } as CSSProperties}
                  data-vacio={theirs.length === 0 ? '' : undefined}
                >
                  <b>{theirs.length}</b> {corto.toLowerCase()}
                  <i className={own.sum}>{duracionBreve(minutes)}</i>
                </span>
              );
            })}
          </div>
        </SeccionDelPlanificador>
      </div>
      <ul className={styles.list}>
        {tasks.map((task) => (
          <Elegida
            key={task.id}
            task={task}
            block={proposals.find(({ taskId }) => taskId === String(task.id))}
          />
        ))}
      </ul>
      {unplaced.length > 0 && proposals.length > 0 && (
        <p className={own.left}>
          <b>{unplaced.length}</b>{' '}
          {traducir(
            'sin ubicar: no quedaba hueco libre en ninguna franja, ni siquiera fuera de horario.',
          )}{' '}
          {soloLibres
            ? traducir('Bajales la duración, destildá «sólo espacios libres» o arrastralas a mano.')
            : traducir('Ni pisando entran: bajales la duración o arrastralas a mano.')}
        </p>
      )}
      <footer ref={bottomFoot} className={styles.foot}>
        <Button
          disabled={applying}
          onClick={() => change((before) => ({ ...before, step: 'elegir' }))}
        >
          {traducir('Atrás')}
        </Button>
        <Button
          variant="primary"
          className={styles.onwards}
          busy={applying}
          disabled={proposals.length === 0}
          onClick={() => void planner.handlePlannerApply()}
        >
          {applying
            ? traducir('Creando…')
            : proposals.length > 0
              ? traducir('Aceptar ({{n}})', { n: proposals.length })
              : traducir('Aceptar')}
        </Button>
        <button type="button" className={styles.cancel} disabled={applying} onClick={closePlanner}>
          {traducir('Cancelar planificación')}
        </button>
      </footer>
    </>
  );
}

/**
 * Looked up with the keys of DUENOS_DE_BLOQUE, so a new owner there needs an icon here.
 */
const OWNER_ICON = { yo: User, otro: Eye };

interface ElegidaProps {
  task: ScreenTask;
  /**
   * Undefined as long as the task has no proposal. The row is then still drawn and can be dragged
   * into the week.
   */
  block: PlannerBlock | undefined;
}

function Elegida({ task, block }: ElegidaProps) {
  const { session, change, placedTaskIds, proximaSemana } = usePlanner();
  const { workspaceId } = useCalendarHost();
  const { abrirMenu } = useTaskOverlays();
  const { isDark } = useTheme();
  const dragBlock = useBlockDrag();
  if (!session) return null;
  const id = String(task.id);
  const isPlaced = placedTaskIds.has(id);
  // A fixed row cannot be dragged, changed or taken out of the proposal: either the task already
  // stands in the calendar, or the blocks are being created right now and must not change
  // underway.
  const isFixed = isPlaced || session.applying;
  // Also decides which durations are offered below, so another owner can bring other options. If
  // the current length is not among them, none is shown as pressed.
  const owner = plannerOwner(session, task);
  // The block's own length wins over the session's. With a block of 45 minutes and a session
  // duration of 30, the 45 is marked and the drag carries 45.
  const durMin = block?.durMin ?? durationOf(session, task);
  // A task found in no level borrows the colour of the third one, so the row always has a value
  // for --own.
  const { color } = bucketOf(session, id) ?? NIVELES_IMPACTO[2];
  return (
    <li
      className={own.picked}
      style={{ '--own': color, background: bordeDeTarea(task, isDark).fondo } as CSSProperties}
      data-agendada={isPlaced ? '' : undefined}
      data-propuesta={block ? '' : undefined}
      data-arrastra={isFixed ? undefined : 'tarea'}
      draggable={!isFixed}
      onDragStart={({ dataTransfer }) => {
        // A provisional task gives away just its title as plain text. Any other task is handed
        // over as a full concept, together with its workspace.
        if (esProvisoria(task)) dataTransfer.setData('text/plain', task.title);
        else setDraggedConcept(dataTransfer, movimientoDeTareaCompleto(task, { workspaceId }));
        // Runs for both kinds, because the grid needs the id and the length of what is coming. The
        // matching end hangs on dragend, which the browser also fires when a drag is cancelled.
        dragBlock.start(id, durMin);
      }}
      onDragEnd={dragBlock.end}
      onContextMenu={(press) => {
        // Keeps the browser's menu away so that only the task's own one opens at the pointer. This
        // works on fixed rows, too.
        press.preventDefault();
        abrirMenu(task, { x: press.clientX, y: press.clientY }, { postergar: proximaSemana });
      }}
    >
      <div className={own.first}>
        {isPlaced ? (
          <Check size={13} className={own.grip} aria-hidden="true" />
        ) : (
          <GripVertical size={13} className={own.grip} aria-hidden="true" />
        )}
        <MarcaDeUrgencia task={task} />
        <i className={own.dot} />
        <span className={styles.title}>{task.title}</span>
        {block && !isFixed && (
          <button
            type="button"
            className={own.remove}
            title={traducir('Sacarla de la propuesta')}
            aria-label={`${traducir('Sacarla de la propuesta')}: ${task.title}`}
            onClick={() => change((before) => withoutProposal(before, id))}
          >
            <X size={12} aria-hidden="true" />
          </button>
        )}
      </div>
      <div className={own.second}>
        <span className={own.choice}>
          {DUENOS_DE_BLOQUE.map(({ key, corto, hint }) => {
            // Only the chosen owner shows its short name next to the icon. The others are told
            // apart for screen readers by the aria-label.
            const Icon = OWNER_ICON[key];
            return (
              <button
                key={key}
                type="button"
                className={own.option}
                title={hint}
                aria-label={`${task.title}: ${corto}`}
                aria-pressed={owner === key}
                disabled={isFixed}
                onClick={() => change((before) => withOwner(before, id, key))}
              >
                <Icon size={11} aria-hidden="true" />
                {owner === key && corto}
              </button>
            );
          })}
        </span>
        <span className={own.choice}>
          {opcionesDeDuracion(owner).map((minutes) => (
            <button
              key={minutes}
              type="button"
              className={`${own.option} ${own.length}`}
              aria-label={`${task.title}: ${minutes}′`}
              aria-pressed={durMin === minutes}
              disabled={isFixed}
              onClick={() => change((before) => withDuration(before, id, minutes))}
            >
              {minutes}′
            </button>
          ))}
        </span>
        <Estado block={block} isPlaced={isPlaced} />
      </div>
      {block?.aviso && !block.pisa && <p className={own.warning}>{traducir(block.aviso)}</p>}
    </li>
  );
}

/** Where it would be. */
function Estado({ block, isPlaced }: { block: PlannerBlock | undefined; isPlaced: boolean }) {
  // Being in the calendar comes first, so a placed task says so even if a block for it is still
  // among the proposals.
  if (isPlaced) return <em data-agendada="">{traducir('ya agendada')}</em>;
  if (!block) return <em>{traducir('sin ubicar')}</em>;
  const { dateStr, startMin, pisa, aviso } = block;
  // The short day and the clock time: a startMin of 570 ends in 09:30.
  const where = `${diaCortoDeFecha(dateStr)} ${aHora(startMin)}`;
  // An overlap is explained before a notice about the time of day, and only one of them gets into
  // the title. With a pisa of 15 the title names 15′ and the text reads the place followed by the
  // same 15′. Without an overlap the notice is used, if there is one.
  const why = pisa
    ? traducir('Se superpone {{n}}′ con lo que ya estaba agendado', { n: pisa })
    : aviso &&
      traducir('No quedaba hueco en su franja en toda la semana, así que se ubicó {{aviso}}', {
        aviso: traducir(aviso),
      });
  // The || turns an empty or missing reason into undefined, so that React leaves the title
  // attribute out.
  return (
    <em title={why || undefined} data-pisa={pisa ? '' : undefined} data-propuesta="">
      {pisa ? traducir('{{cuando}} · pisa {{n}}′', { cuando: where, n: pisa }) : where}
    </em>
  );
}

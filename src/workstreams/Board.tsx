import { Inbox, Plus } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import type { LooseEntry } from '../actionItems';
import { EVENTS, partOf, TASKS, useRows } from '../backend/lists';
import { sendWindowEvent } from '../backend/windowEvents';
import { useMayIn } from '../backend/workspace';
import { StatNumber } from '../entities/projectStatus/facts';
import { NoProjectShareWidget } from '../entities/projectStatus/NoProjectShareWidget';
import { TimeSplitWidget } from '../entities/projectStatus/TimeSplitWidget';
import { traducir } from '../i18n';
import { addDays, isoDay } from '../records/days';
import { duracionEnPalabras } from '../records/durations';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import { Button } from '../ui/Button';
import { CabeceraDeGrupo, EstadoVacio } from '../ui/kit';
import { useTandas } from '../ui/useTandas';
import { claveDeEntrada, gruposDelTablero, repartoDeSemana, sinRepetir } from './entries';
import { LooseItems } from './LooseItems';
import { ProjectCard } from './ProjectCard';
import { useMoveInto } from './useMoveInto';
import { WatchlistDialog } from './WatchlistDialog';
import styles from './Workstreams.module.css';

/** So far ahead the next meeting of a project is looked for. */
const DAYS_AHEAD = 30;

interface BoardProps {
  workspaceId: string;
  panel: PanelDeProyectos;
  /** What somebody asked for isn't there any more. */
  isGone: boolean;
  onOpen: (key: string) => void;
  onNavigateToRecap: (id: number | string) => void;
}

const goToAtlas = () => sendWindowEvent('qv:ir-a-seccion', { seccion: 'status', sub: 'atlas' });

export function Board({ workspaceId, panel, isGone, onOpen, onNavigateToRecap }: BoardProps) {
  const today = panel.hoy ?? isoDay();
  const { rows: tasks } = useRows(TASKS, workspaceId);
  const { rows: events } = useRows(
    EVENTS,
    workspaceId,
    partOf({ from: today, to: addDays(today, DAYS_AHEAD) }),
  );
  const [showsLoose, setShowsLoose] = useState(false);
  const [isCreating, setCreating] = useState(false);
  const mayWrite = useMayIn(workspaceId, 'write');
  const [showsAbandoned, setShowsAbandoned] = useState(false);
  const [dragged, setDragged] = useState<LooseEntry | null>(null);
  const { moveInto, question } = useMoveInto(workspaceId);
  const { watchlists, proyectos } = useMemo(() => gruposDelTablero(panel), [panel]);
  const { abandonados = [], huerfanas = [], propuestas = [], sin_proyecto: rest } = panel;
  const loose = huerfanas.length + propuestas.length;
  const week = sinRepetir(panel).filter(({ dedicacion_7d = 0 }) => dedicacion_7d > 0);
  const minutes = week.reduce((sum, { dedicacion_7d = 0 }) => sum + dedicacion_7d, 0);

  const ofWeek = panel.de_varios
    ? traducir('La semana de todo el equipo, por proyecto')
    : traducir('Tu semana por proyecto');

  const cards = (entries: readonly EntradaDelPanel[]) => (
    <Cards entries={entries}>
      {(entry) => (
        <ProjectCard
          key={claveDeEntrada(entry)}
          entry={entry}
          panel={panel}
          tasks={tasks}
          events={events}
          today={today}
          isTarget={dragged !== null}
          onDrop={(at) => {
            if (dragged) void moveInto(dragged, entry, at);
            setDragged(null);
          }}
          onOpen={() => onOpen(claveDeEntrada(entry))}
        />
      )}
    </Cards>
  );
  return (
    <div className={styles.frame}>
      <div className={styles.board}>
        <header>
          <h1>{traducir('Inicio')}</h1>
          {mayWrite && (
            <Button icon={<Plus size={15} aria-hidden="true" />} onClick={() => setCreating(true)}>
              {traducir('Nueva watchlist')}
            </Button>
          )}
          <Button
            icon={<Inbox size={15} aria-hidden="true" />}
            aria-expanded={showsLoose}
            onClick={() => setShowsLoose(!showsLoose)}
          >
            {traducir('Suelto ({{n}})', { n: loose })}
          </Button>
        </header>
        {isGone && (
          <p role="status" className={styles.gone}>
            {traducir('Esa watchlist ya no está')}
          </p>
        )}
        <section className={styles.week} aria-label={ofWeek}>
          <header>
            <h2>{ofWeek}</h2>
            {minutes > 0 && (
              <StatNumber
                valor={`≈ ${duracionEnPalabras(minutes)}`}
                rotulo={traducir('esta semana')}
              />
            )}
          </header>
          <TimeSplitWidget reparto={repartoDeSemana(week)} />
          {rest && (
            <NoProjectShareWidget
              de={rest}
              parte={rest.parte}
              hoy={today}
              deVarios={panel.de_varios}
              puedeAsignar={mayWrite}
              onAbrirRecap={({ meeting_id }) => onNavigateToRecap(meeting_id)}
            />
          )}
        </section>
        {watchlists.length > 0 && (
          <section>
            <CabeceraDeGrupo titulo={traducir('Watchlists')} n={watchlists.length} />
            {cards(watchlists)}
          </section>
        )}
        {proyectos.length > 0 && (
          <section>
            <CabeceraDeGrupo titulo={traducir('Proyectos')} n={proyectos.length} />
            {cards(proyectos)}
          </section>
        )}
        {proyectos.length + watchlists.length + abandonados.length === 0 && (
          <EstadoVacio
            title={traducir('Todavía no hay proyectos')}
            subtitle={mayWrite ? traducir('Se crean en el Atlas.') : undefined}
            action={mayWrite ? { label: traducir('Ir al Atlas'), onClick: goToAtlas } : null}
          />
        )}
        {abandonados.length > 0 && (
          <section>
            <Button
              variant="quiet"
              size="sm"
              aria-expanded={showsAbandoned}
              onClick={() => setShowsAbandoned(!showsAbandoned)}
            >
              {traducir('Abandonado ({{n}})', { n: abandonados.length })}
            </Button>
            {showsAbandoned && cards(abandonados)}
          </section>
        )}
      </div>
      {showsLoose && (
        <LooseItems
          workspaceId={workspaceId}
          panel={panel}
          tasks={tasks}
          dragged={dragged}
          onDrag={setDragged}
          onClose={() => setShowsLoose(false)}
        />
      )}
      {question}
      {isCreating && (
        <WatchlistDialog
          workspaceId={workspaceId}
          entry={null}
          onClose={() => setCreating(false)}
        />
      )}
    </div>
  );
}

interface CardsProps {
  entries: readonly EntradaDelPanel[];
  children: (entry: EntradaDelPanel) => ReactNode;
}

/** After some years there are hundreds. */
function Cards({ entries, children }: CardsProps) {
  const [limit, end] = useTandas(entries.length, '');
  return (
    <>
      <div className={styles.cards}>{entries.slice(0, limit).map(children)}</div>
      <div ref={end} className={styles.end} />
    </>
  );
}

import { AudioLines, CalendarDays, ChevronRight, ListChecks, RefreshCw } from 'lucide-react';
import { type CSSProperties, useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { BackButton } from '../../items/header';
import { readText, writeText } from '../../platform/storage';
import {
  BotonIconoGiratorio,
  CabeceraDeGrupo,
  EstadoVacio,
  NoSePudoLeer,
  useClosedByBack,
} from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { Aviso } from '../Aviso';
import { type RecapOfItems, useActionItems } from '../store/useActionItems';
import { DayActionItemGroup } from './DayActionItemGroup';
import styles from './DayActionItemsView.module.css';
import {
  DAY_GROUPINGS,
  type DayGrouping,
  groupDayActionItems,
  isGrouping,
  textsOf,
} from './groups';

interface DayActionItemsViewProps {
  /** The day, in words. */
  dia: string;
  meetings: readonly RecapOfItems[];
  workspaceId: string;
  onBack: () => void;
  onAbrirRecap: (recapId: RowId) => void;
}

const GROUPING_KEY = 'qv_accionables_dia_agrupar';

/** What all the meetings of a day left behind, to settle at once. */
export function DayActionItemsView({
  dia,
  meetings,
  workspaceId,
  onBack,
  onAbrirRecap,
}: DayActionItemsViewProps) {
  useClosedByBack(true, onBack);
  const items = useActionItems(workspaceId, meetings);
  const { candidatas, aceptadas, yaExistian } = items;
  const [mode, setMode] = useState<DayGrouping>(() => {
    const stored = readText(GROUPING_KEY);
    return isGrouping(stored) ? stored : 'reunion';
  });
  const [areTasksShown, setTasksShown] = useState(false);
  const pending = useMemo(() => groupDayActionItems(candidatas, mode), [candidatas, mode]);
  const settled = useMemo(
    () => groupDayActionItems([...aceptadas, ...yaExistian], mode),
    [aceptadas, yaExistian, mode],
  );
  const tasks = aceptadas.length + yaExistian.length;
  const isRead = !items.loading && items.sinLeer === 0;

  const groups = (list: typeof pending, conConfirmar: boolean) =>
    list.map((group) => (
      <DayActionItemGroup
        key={group.clave}
        group={group}
        mode={mode}
        items={items}
        workspaceId={workspaceId}
        conConfirmar={conConfirmar}
        onAbrirRecap={onAbrirRecap}
      />
    ));
  return (
    <div className={styles.view}>
      <header className={styles.header}>
        <BackButton onClick={onBack} title={traducir('Volver al listado de recaps')} />
        <div className={styles.heading}>
          <h2>
            <ListChecks size={17} color="var(--purple)" aria-hidden="true" />
            {traducir('Accionables del día')}
          </h2>
          <p>
            <CalendarDays size={12} aria-hidden="true" />
            {dia} · {traducir('{{n}} reuniones', { n: meetings.length })}
          </p>
        </div>
        <BotonIconoGiratorio
          Icono={RefreshCw}
          titulo={traducir('Volver a leer los accionables del día')}
          girando={items.leyendo}
          onClick={items.recargar}
        />
      </header>

      <div className={styles.body}>
        <div className={styles.counts}>
          <span data-look="pending">
            {traducir('{{n}} por confirmar', { n: candidatas.length })}
          </span>
          <span data-look="tasks">{traducir('{{n}} ya son tareas', { n: tasks })}</span>
        </div>
        <GroupingButtons
          mode={mode}
          onChange={(next) => {
            setMode(next);
            writeText(GROUPING_KEY, next);
          }}
        />

        {items.error && (
          <Aviso>
            {traducir('No se pudo guardar el cambio: {{motivo}}', { motivo: items.error })}
          </Aviso>
        )}
        {items.sinLeer > 0 && (
          <NoSePudoLeer
            texto={traducir('No se pudieron leer los accionables de algunas reuniones.')}
            onReintentar={items.recargar}
          />
        )}
        {items.loading && <Spinner label={traducir('Juntando los accionables del día…')} />}

        {isRead && candidatas.length + tasks === 0 && (
          <EstadoVacio
            icon={<ListChecks size={28} aria-hidden="true" />}
            title={traducir('Las reuniones de este día no dejaron pendientes.')}
            subtitle={traducir(
              'Si alguna todavía se está resumiendo, sus accionables aparecen acá cuando termine.',
            )}
          />
        )}
        {candidatas.length > 0 && (
          <>
            <CabeceraDeGrupo
              titulo={traducir('Por confirmar')}
              n={candidatas.length}
              style={{ paddingInline: 0 }}
            />
            {groups(pending, true)}
          </>
        )}
        {isRead && candidatas.length === 0 && tasks > 0 && (
          <p className={styles.settled}>{traducir('Día cerrado: no queda nada por confirmar.')}</p>
        )}
        {tasks > 0 && (
          <>
            <button
              type="button"
              className={styles.fold}
              aria-expanded={areTasksShown}
              onClick={() => setTasksShown(!areTasksShown)}
            >
              <ChevronRight size={14} aria-hidden="true" />
              {traducir('Ya son tareas')}
              <span>{tasks}</span>
            </button>
            {areTasksShown && groups(settled, false)}
          </>
        )}
        {candidatas.length + tasks > 0 && (
          <p className={styles.note}>
            {traducir(
              'Cada fila es una propuesta de la reunión: «Crear tarea» la suma a Tasks, igual que desde adentro del recap, y la ✕ la descarta. Si te arrepentís, el «⋯» de la tarea la vuelve a por confirmar.',
            )}
          </p>
        )}
      </div>
    </div>
  );
}

interface GroupingButtonsProps {
  mode: DayGrouping;
  onChange: (mode: DayGrouping) => void;
}

const GroupingButtons = ({ mode, onChange }: GroupingButtonsProps) => (
  <fieldset aria-label={traducir('Agrupar')} className={styles.modes}>
    {DAY_GROUPINGS.map((each) => {
      const Icono = each === 'reunion' ? AudioLines : ICONOS_DE_TIPO[each];
      const kind = each === 'reunion' ? 'entity' : each;
      return (
        <button
          key={each}
          type="button"
          aria-pressed={each === mode}
          style={{ '--kind': entityTypeColors[kind] } as CSSProperties}
          onClick={() => onChange(each)}
        >
          <Icono size={12} aria-hidden="true" />
          {textsOf(each).boton}
        </button>
      );
    })}
  </fieldset>
);

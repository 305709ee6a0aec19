import { CalendarCheck, CalendarDays, Maximize2, Minimize2, RotateCcw } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { ExportMenu } from '../../items/export';
import { SaveStatusPill } from '../../items/header';
import { IconButton } from '../../ui/Button';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { RowName } from '../../ui/rowName';
import { Spinner } from '../../ui/Spinner';
import { formatDayLong, formatDayShort, formatDayTight, openDayInCalendar } from '../dates';
import { useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { BotonCerrarDia } from './BotonCerrarDia';
import styles from './EncabezadoDelDia.module.css';
import { useCierre } from './extensions';

interface EncabezadoDelDiaProps {
  day: DayNote;
  isFocused: boolean;
}

/** Which day it is, whether its note is safe, and what can be done with it. */
export function EncabezadoDelDia({ day, isFocused }: EncabezadoDelDiaProps) {
  const { goToDate, isReadOnly } = useDailyScreen();
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  const cierre = useCierre();
  const [menu, setMenu] = useState<Ancla | null>(null);
  const canClose = cierre !== null && !isReadOnly;
  return (
    <header className={styles.header}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a short cut to what the buttons do. */}
      <div
        className={styles.date}
        onContextMenu={(event) => {
          if (!canClose) return;
          event.preventDefault();
          setMenu({ x: event.clientX, y: event.clientY });
        }}
      >
        <h2>
          <span className={styles.long}>{formatDayLong(day.date)}</span>
          <span className={styles.tight}>{formatDayTight(day.date)}</span>
        </h2>
        {isClosed && <span className={styles.closed}>{traducir('✓ CERRADO')}</span>}
      </div>
      {canClose && <BotonCerrarDia day={day} cierre={cierre} />}
      <EstadoDelDia day={day} />
      <RowName value={formatDayLong(day.date)}>
        <div className={styles.end}>
          {isFocused ? (
            <ExportMenu
              htmlContent={() => day.getView().content}
              getContainer={() => day.element?.querySelector<HTMLElement>('.bn-editor')}
              title={formatDayShort(day.date)}
            />
          ) : (
            <IconButton
              size="sm"
              label={traducir('Ver este día en el calendario')}
              onClick={() => openDayInCalendar(day.date)}
            >
              <CalendarDays size={15} />
            </IconButton>
          )}
          <IconButton
            size="sm"
            label={isFocused ? traducir('Salir del modo foco') : traducir('Ver sólo este día')}
            onClick={() => void goToDate(day.date, { expand: !isFocused })}
          >
            {isFocused ? <Minimize2 size={15} /> : <Maximize2 size={15} />}
          </IconButton>
        </div>
      </RowName>
      <MenuDeOpciones
        forma="lista"
        ancla={menu}
        etiqueta={formatDayLong(day.date)}
        onCerrar={() => setMenu(null)}
        acciones={[
          isClosed
            ? {
                label: traducir('Reabrir día'),
                Icono: RotateCcw,
                onClick: () => cierre?.reabrirDia(day.date),
              }
            : {
                label: traducir('Cerrar día'),
                Icono: CalendarCheck,
                onClick: () => cierre?.cerrarDia(day.date),
              },
        ]}
      />
    </header>
  );
}

/** Whether what was typed is safe, or whether newer words are on their way. */
function EstadoDelDia({ day }: { day: DayNote }) {
  const saveState = useDayFact(day, (view) => view.saveState);
  const isSyncing = useDayFact(day, (view) => view.isSyncing);
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  if (isClosed && (saveState === 'saving' || saveState === 'error')) {
    return (
      <p role="status" className={styles.late}>
        {traducir(
          'Lo último que escribiste llegó después del cierre: reabrí el día para guardarlo.',
        )}
      </p>
    );
  }
  if (saveState !== 'idle') return <SaveStatusPill state={saveState} />;
  return (
    isSyncing && (
      <span className={styles.syncing}>
        <Spinner size="xs" color="current" />
      </span>
    )
  );
}

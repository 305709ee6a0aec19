import { memo, useRef } from 'react';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import type { ScreenTask } from '../../records/task';
import { ErrorBoundary } from '../../ui/ErrorBoundary';
import { formatDayShort } from '../dates';
import { useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { BannerCriticoDeLaSemana } from './BannerCriticoDeLaSemana';
import styles from './Dia.module.css';
import { EncabezadoDelDia } from './EncabezadoDelDia';
import { useOrden } from './extensions';
import { PieDelDia } from './PieDelDia';
import { TextoDelDia } from './TextoDelDia';
import { useIsNear } from './useIsNear';

interface DiaProps {
  day: DayNote;
  isFocused: boolean;
  /** The open tasks that come first on their day. */
  criticas: readonly ScreenTask[];
}

/** One day: its note, and what there is to say and do about it around that. */
export const Dia = memo(({ day, isFocused, criticas }: DiaProps) => {
  const { activate, activeDate, isReadOnly } = useDailyScreen();
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  const refactor = useOrden()?.refactor;
  const isToday = day.date === isoDay();
  const box = useRef<HTMLElement>(null);
  const { isNear, height } = useIsNear(box, isFocused || isToday);
  // What was typed in it can still be undone.
  const isOpen = isNear || isFocused || day.wasTyped;
  return (
    <ErrorBoundary title={`${traducir('Error en día')} ${formatDayShort(day.date)}`}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: by keyboard it is reached through its buttons. */}
      <article
        ref={(element) => {
          box.current = element;
          day.element = element;
        }}
        className={styles.day}
        style={isOpen ? undefined : { minHeight: height }}
        aria-label={formatDayShort(day.date)}
        data-date={day.date}
        data-activo={day.date === activeDate || undefined}
        data-foco={isFocused || undefined}
        data-lejos={!isOpen || undefined}
        data-day-closed={isClosed || undefined}
        data-lectura={isClosed || isReadOnly || undefined}
        inert={Boolean(refactor) && refactor?.date !== day.date}
        data-tour={isToday ? 'daily-today' : undefined}
        title={
          isClosed
            ? traducir('Día cerrado — hacé clic para ver en el panel de inteligencia')
            : undefined
        }
        onFocus={() => activate(day.date)}
        onMouseDown={(event) => day.editor?.writeBelow(event)}
        onClick={isClosed ? () => !hasSelection() && activate(day.date) : undefined}
      >
        <EncabezadoDelDia day={day} isFocused={isFocused} />
        <BannerCriticoDeLaSemana criticas={criticas} date={day.date} />
        <div className={styles.text}>
          <TextoDelDia day={day} isNear={isOpen} />
        </div>
        <PieDelDia day={day} isFocused={isFocused} />
      </article>
    </ErrorBoundary>
  );
});

const hasSelection = () => !(getSelection()?.isCollapsed ?? true);

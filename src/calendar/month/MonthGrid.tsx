import { memo } from 'react';
import { addDays, weekdayOf } from '../../records/days';
import { lastDayOf } from '../days';
import { nombreDelMes } from '../names';
import { DayCell } from './DayCell';
import styles from './Month.module.css';

/** A month in weeks from Monday on. */
export const MonthGrid = memo(function MonthGrid({ month }: { month: string }) {
  const last = lastDayOf(month);
  const days = Array.from({ length: Number(last.slice(8)) }, (_, day) => addDays(month, day));
  const [before, after] = [weekdayOf(month), 6 - weekdayOf(last)];
  const [year, number] = month.split('-').map(Number);
  return (
    <section
      data-month={month}
      data-month-key={`${year}-${(number ?? 1) - 1}`}
      aria-label={`${nombreDelMes(month)} ${year}`}
    >
      <h2 className={styles.name}>
        {nombreDelMes(month)} <i>{year}</i>
      </h2>
      <div className={styles.grid}>
        {before > 0 && <div className={styles.empty} style={{ gridColumn: `span ${before}` }} />}
        {days.map((day) => (
          <DayCell key={day} day={day} />
        ))}
        {after > 0 && <div className={styles.empty} style={{ gridColumn: `span ${after}` }} />}
      </div>
    </section>
  );
});

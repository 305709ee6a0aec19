import { CalendarCheck, EyeOff, TriangleAlert } from 'lucide-react';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { tieneTexto } from '../text/emptiness';
import styles from './BotonCerrarDia.module.css';
import type { Cierre } from './extensions';

interface BotonCerrarDiaProps {
  day: DayNote;
  cierre: Cierre;
}

/** Stands out on days that went by and were never closed. */
export function BotonCerrarDia({ day, cierre }: BotonCerrarDiaProps) {
  const canClose = useDayFact(day, ({ closed_at, content }) => !closed_at && tieneTexto(content));
  const isIgnored = useDayFact(day, ({ ignored_at }) => Boolean(ignored_at));
  const today = isoDay();
  if (!canClose || day.date > today) return null;
  const look = isIgnored ? 'ignorado' : day.date < today ? 'pasado' : 'hoy';
  return (
    <button
      type="button"
      className={styles.button}
      data-look={look}
      data-tour={look === 'hoy' ? 'close-day' : undefined}
      title={isIgnored ? traducir('Día ignorado — podés cerrarlo igual') : traducir('Cerrar día')}
      onClick={() => cierre.cerrarDia(day.date)}
    >
      {look === 'ignorado' && <EyeOff size={13} aria-hidden="true" />}
      {look === 'pasado' && <TriangleAlert size={13} aria-hidden="true" />}
      {look === 'hoy' && <CalendarCheck size={13} aria-hidden="true" />}
      {traducir('Cerrar día')}
      {isIgnored && <small>{traducir('· ignorado')}</small>}
    </button>
  );
}

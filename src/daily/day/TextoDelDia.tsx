import { useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { EditorDelDia } from './EditorDelDia';
import { useOrden } from './extensions';
import { PalabrasDelDia } from './PalabrasDelDia';
import { ResultadoDeRefactor } from './ResultadoDeRefactor';

interface TextoDelDiaProps {
  day: DayNote;
  /** Somebody may be about to see it. */
  isNear: boolean;
}

/** The note: in an editor where that is worth it, else its words alone. Sixty editors take their time. */
export function TextoDelDia({ day, isNear }: TextoDelDiaProps) {
  const isClosed = useDayFact(day, (view) => Boolean(view.closed_at) && !view.isWrittenOn);
  const orden = useOrden();
  if (orden?.refactor?.date === day.date) {
    return <ResultadoDeRefactor refactor={orden.refactor} orden={orden} />;
  }
  if (!isNear) return <PalabrasDelDia day={day} />;
  return <EditorDelDia key={isClosed ? 'closed' : 'open'} day={day} isClosed={isClosed} />;
}

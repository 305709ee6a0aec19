import { traducir } from '../../i18n';
import { type Meeting, timeOfRecap } from '../../records/meeting';

type Merging = { ok: true; ids: number[]; reason: string } | { ok: false; reason: string };

const no = (reason: string): Merging => ({ ok: false, reason });

/** Whether the chosen recaps can become one, and in which order; else what keeps them from it. */
export function mergeEligibility(
  recaps: readonly Meeting[],
  chosen: ReadonlySet<number>,
  recordingId: number | string | null,
): Merging {
  if (chosen.size < 2) return no(traducir('Elegí 2 recaps o más para fundirlos'));
  // Also those that a search or facet hides: what lies between two recaps parts them all the same.
  const own = recaps.filter(({ shared }) => !shared);
  const known = new Set(own.map(({ id }) => id));
  if ([...chosen].some((id) => !known.has(id))) {
    return no(traducir('Los recaps compartidos con vos no se pueden fundir'));
  }
  if (recordingId !== null && chosen.has(Number(recordingId))) {
    return no(traducir('Ese recap se está grabando ahora'));
  }
  const inOrder = own
    .map((recap) => ({ id: recap.id, time: timeOfRecap(recap) || 0 }))
    .sort((a, b) => a.time - b.time || a.id - b.id);
  const places = inOrder.flatMap(({ id }, place) => (chosen.has(id) ? [place] : []));
  if (places.length !== chosen.size) {
    return no(traducir('La lista cambió: recargá para volver a intentar'));
  }
  const [first = 0] = places;
  if ((places.at(-1) ?? 0) - first !== places.length - 1) {
    return no(traducir('Hay otro recap en el medio: sólo se funden recaps uno tras otro'));
  }
  return {
    ok: true,
    ids: inOrder.slice(first, first + places.length).map(({ id }) => id),
    reason: traducir('Fundir en un solo recap, en orden cronológico'),
  };
}

import {
  type CatalogoDeEstados,
  categoriaDe,
  type ExternalStatus,
  esElMismoEstado,
  estadoLocalDe,
} from '../../src/records/outsideTools';
import type { EstadoDeTarea } from '../../src/records/task';

export const FIELDS = ['title', 'description', 'due_date', 'start_date', 'estado'] as const;
export type Field = (typeof FIELDS)[number];

/** What a task says on one side. A tool that doesn't know a field leaves it out. */
export type Side = Partial<Record<Field, string | null>>;

/** How each side put it when they last agreed: the same text needn't read the same in both. */
export interface Seen {
  here?: Side;
  there?: Side;
}

/**
 * Which fields each side takes over from the other. What only one side has changed since they last
 * agreed is its word; where both have, the newer one counts.
 */
export function reconcile(
  seen: Seen,
  { here, there, newer }: { here: Side; there: Side; newer: 'here' | 'there' },
): { toHere: Field[]; toThere: Field[]; conflicts: number } {
  const toHere: Field[] = [];
  const toThere: Field[] = [];
  let conflicts = 0;
  for (const field of FIELDS) {
    if (there[field] === undefined) continue;
    const isChangedHere = differ(here[field], seen.here?.[field]);
    const isChangedThere = differ(there[field], seen.there?.[field]);
    if (!isChangedHere && !isChangedThere) continue;
    if (isChangedHere && isChangedThere) {
      if (!differ(here[field], there[field])) continue;
      conflicts += 1;
    }
    const isTheirs = isChangedThere && (!isChangedHere || newer === 'there');
    (isTheirs ? toHere : toThere).push(field);
  }
  return { toHere, toThere, conflicts };
}

/** An emptied field and one that never held anything are the same. */
const differ = (a: string | null | undefined, b: string | null | undefined): boolean =>
  (a || null) !== (b || null);

/** The tool's status for a task: the one that was asked for, as long as it says what the task says. */
export function statusFor(
  catalogue: CatalogoDeEstados,
  estado: EstadoDeTarea,
  wanted: string | undefined,
): ExternalStatus | undefined {
  const { statuses } = catalogue;
  const asked = statuses.find(({ nombre }) => esElMismoEstado(nombre, wanted));
  if (asked && estadoLocalDe(catalogue, asked) === estado) return asked;
  const same = statuses.find((status) => estadoLocalDe(catalogue, status) === estado);
  if (same) return same;
  // Nothing there stands for a backlog or a cancelled task: it is still to do, or over.
  const category = estado === 'cancelled' ? 'hecha' : 'pendiente';
  const alike = statuses.filter((status) => categoriaDe(status) === category);
  return estado === 'cancelled' ? alike.at(-1) : alike[0];
}

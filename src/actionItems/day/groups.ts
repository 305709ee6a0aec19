import { traducir } from '../../i18n';
import type { EntityReference } from '../../records/actionItem';
import { horaDeFecha } from '../../records/days';
import { compararNombres } from '../../records/names';
import type { ItemOfRecap } from '../store/leftovers';

const MODES = {
  reunion: { boton: traducir('Por reunión') },
  person: {
    boton: traducir('Por persona'),
    sin: traducir('Sin persona'),
    reasignar: traducir('Pasar todas estas a otra persona'),
  },
  project: {
    boton: traducir('Por proyecto'),
    sin: traducir('Sin proyecto'),
    reasignar: traducir('Pasar todas estas a otro proyecto'),
  },
  organization: {
    boton: traducir('Por organización'),
    sin: traducir('Sin organización'),
    reasignar: traducir('Pasar todas estas a otra organización'),
  },
  category: { boton: traducir('Por tema'), sin: traducir('Sin tema') },
} satisfies Record<string, { boton: string; sin?: string; reasignar?: string }>;

export type DayGrouping = keyof typeof MODES;

/** In the order of their buttons. */
export const DAY_GROUPINGS = Object.keys(MODES) as DayGrouping[];

export const textsOf = (mode: DayGrouping): { boton: string; sin?: string; reasignar?: string } =>
  MODES[mode];

export const isGrouping = (text: string | null): text is DayGrouping =>
  DAY_GROUPINGS.some((mode) => mode === text);

export interface GroupOfItems {
  clave: string;
  etiqueta: string;
  detalle?: string;
  filas: ItemOfRecap[];
  /** What all its rows have in common; a recap has none. */
  entidad?: EntityReference | null;
  meetingId?: string;
}

const FIELD = {
  person: 'person',
  project: 'project',
  organization: 'org',
  category: 'category',
} as const;

/** Recaps in the order of the day, entities with the most rows first, and those without any last. */
export function groupDayActionItems(
  rows: readonly ItemOfRecap[],
  mode: DayGrouping,
): GroupOfItems[] {
  const groups = new Map<string, GroupOfItems>();
  for (const row of rows) {
    const group = mode === 'reunion' ? groupOfRecap(row) : groupOfEntity(row[FIELD[mode]], mode);
    const known = groups.get(group.clave) ?? group;
    known.filas.push(row);
    groups.set(group.clave, known);
  }
  const timeOf = ({ filas: [row] }: GroupOfItems) => Date.parse(row?.meeting_at ?? '') || 0;
  return [...groups.values()].sort((a, b) =>
    mode === 'reunion'
      ? timeOf(a) - timeOf(b)
      : Number(a.entidad === null) - Number(b.entidad === null) ||
        b.filas.length - a.filas.length ||
        compararNombres(a.etiqueta, b.etiqueta),
  );
}

const groupOfRecap = ({ meeting_id, meeting_name, meeting_at }: ItemOfRecap): GroupOfItems => ({
  clave: `m:${meeting_id}`,
  etiqueta: meeting_name,
  detalle: horaDeFecha(meeting_at),
  filas: [],
  meetingId: meeting_id,
});

const groupOfEntity = (
  entidad: EntityReference | null,
  mode: Exclude<DayGrouping, 'reunion'>,
): GroupOfItems => ({
  clave: entidad ? `${mode}:${entidad.id}` : 'sin',
  etiqueta: entidad ? entidad.canonical_name : (textsOf(mode).sin ?? ''),
  filas: [],
  entidad,
});

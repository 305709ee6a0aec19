import { traducir } from '../../i18n';
import type { RelationType } from '../../records/atlas';

/** What an organization can be to another one, said of the one on the screen. */
export interface RelationKind {
  type: RelationType | 'client_inv';
  label: string;
  /** What is stored. */
  dbType: RelationType;
  /** The side that it takes, where that matters. */
  direction?: 'as_from' | 'as_to';
}

export const RELATION_KINDS = (): RelationKind[] => [
  { type: 'client', label: traducir('Proveedor de'), dbType: 'client', direction: 'as_from' },
  { type: 'client_inv', label: traducir('Cliente de'), dbType: 'client', direction: 'as_to' },
  { type: 'partner', label: traducir('Socio de'), dbType: 'partner' },
  { type: 'team', label: traducir('Equipo'), dbType: 'team' },
  { type: 'subarea', label: traducir('Subárea'), dbType: 'subarea' },
  { type: 'area', label: traducir('Área'), dbType: 'area' },
  { type: 'org', label: traducir('Organización'), dbType: 'org' },
  { type: 'holding', label: 'Holding', dbType: 'holding' },
];

/** The kind of a saved relation, from the side on which the entity on the screen is. */
export const relationKindOf = (type: RelationType, isSource: boolean): RelationKind | undefined =>
  RELATION_KINDS().find(
    ({ dbType, direction }) =>
      dbType === type && (!direction || (direction === 'as_from') === isSource),
  );

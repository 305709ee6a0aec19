import { traducir } from '../../i18n';
import type { RelationType } from '../../records/atlas';

/** How two organizations can be related, as seen from the one on the screen. */
export interface RelationKind {
  type: RelationType | 'client_inv';
  label: string;
  /** What is stored. */
  dbType: RelationType;
  /** The side that the entity on the screen takes, where that matters. */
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

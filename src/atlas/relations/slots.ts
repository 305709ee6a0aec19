import { traducir } from '../../i18n';
import type { EntityTypeKey } from '../../records/entity';

/** What an entity can be related to. Themes come by themselves. */
export type LinkedType = 'person' | 'organization' | 'project' | 'entity';

export interface RelationSlot {
  targetType: LinkedType;
  /** The side of the relation that the entity on the screen takes. */
  direction: 'as_from' | 'as_to';
  btnLabel: string;
  targetPlaceholder: string;
  /** Of a project: those that it is part of, and those that are part of it. */
  subGroup?: 'parent' | 'children';
  maxCount?: number;
  /** It takes a word for what the two are to each other. */
  needsRelationTypeSelect?: true;
}

/** What can be added from the page of an entity of this type. */
export function relationSlotsFor(type: EntityTypeKey): RelationSlot[] {
  const person = { btnLabel: traducir('persona'), targetPlaceholder: traducir('Buscar persona…') };
  const organization = {
    btnLabel: traducir('organización'),
    targetPlaceholder: traducir('Buscar organización…'),
  };
  const project = {
    btnLabel: traducir('proyecto'),
    targetPlaceholder: traducir('Buscar proyecto…'),
  };
  const tag = {
    ...({ targetType: 'entity', direction: 'as_from' } as const),
    btnLabel: traducir('etiqueta'),
    targetPlaceholder: traducir('Buscar etiqueta…'),
  };
  switch (type) {
    case 'person':
      return [
        { targetType: 'project', direction: 'as_from', ...project },
        { targetType: 'organization', direction: 'as_from', maxCount: 1, ...organization },
        tag,
      ];
    case 'project':
      return [
        {
          targetType: 'project',
          direction: 'as_from',
          subGroup: 'parent',
          maxCount: 1,
          btnLabel: traducir('padre'),
          targetPlaceholder: traducir('Buscar proyecto padre…'),
        },
        {
          targetType: 'project',
          direction: 'as_to',
          subGroup: 'children',
          btnLabel: traducir('sub-proyecto'),
          targetPlaceholder: traducir('Buscar sub-proyecto…'),
        },
        { targetType: 'organization', direction: 'as_from', ...organization },
        { targetType: 'person', direction: 'as_to', ...person },
        tag,
      ];
    case 'organization':
      return [
        {
          targetType: 'organization',
          direction: 'as_from',
          ...organization,
          needsRelationTypeSelect: true,
        },
        { targetType: 'project', direction: 'as_to', ...project },
        { targetType: 'person', direction: 'as_to', ...person },
        tag,
      ];
    case 'entity':
      return [
        { targetType: 'person', direction: 'as_from', ...person },
        { targetType: 'organization', direction: 'as_from', ...organization },
        { targetType: 'project', direction: 'as_from', ...project },
        tag,
      ];
    case 'category':
      return [];
  }
}

/** The ends of a relation between the entity on the screen and another one. */
export const endsOf = <Id>(direction: 'as_from' | 'as_to', own: Id, other: Id) =>
  direction === 'as_from' ? { from: own, to: other } : { from: other, to: own };

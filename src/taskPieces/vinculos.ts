import type { TipoDeSelector } from '../entities/picker/kinds';
import { traducir } from '../i18n';
import type { Dimension } from '../records/board';

interface Vinculo {
  dimension: Dimension;
  tipo: TipoDeSelector;
  label: string;
  /** For whoever doesn't see the plus sign. */
  agregar: string;
}

/** Whom and what a task can be linked to, in the order in which that is offered. */
export const VINCULOS: readonly Vinculo[] = [
  {
    dimension: 'persona',
    tipo: 'person',
    label: traducir('persona'),
    agregar: traducir('Agregar persona'),
  },
  {
    dimension: 'org',
    tipo: 'organization',
    label: traducir('organización'),
    agregar: traducir('Agregar organización'),
  },
  {
    dimension: 'proyecto',
    tipo: 'project',
    label: traducir('proyecto'),
    agregar: traducir('Agregar proyecto'),
  },
  {
    dimension: 'etiqueta',
    tipo: 'entity',
    label: traducir('etiqueta'),
    agregar: traducir('Agregar etiqueta'),
  },
];

import type { TipoDeSelector } from '../entities/picker/kinds';
import { traducir } from '../i18n';
import type { Dimension } from '../records/board';

/** Whom and what a task can be linked to, in the order in which that is offered. */
export const VINCULOS: readonly { dimension: Dimension; tipo: TipoDeSelector; label: string }[] = [
  { dimension: 'persona', tipo: 'person', label: traducir('persona') },
  { dimension: 'org', tipo: 'organization', label: traducir('organización') },
  { dimension: 'proyecto', tipo: 'project', label: traducir('proyecto') },
  { dimension: 'etiqueta', tipo: 'entity', label: traducir('etiqueta') },
];

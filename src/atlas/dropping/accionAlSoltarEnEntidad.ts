import { CONCEPTOS_ASOCIABLES } from '../../records/atlas';
import { isUnconfirmed, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import type { DraggedConcept } from '../../ui/drag';

/** What dropping something on an entity does: it moves there, is about it, or is filed under it. */
export type AccionAlSoltar = 'mover' | 'relacion' | 'asociar';

/** What can be dropped on entities of some kind or other. */
export const SE_SUELTAN = ['tarea', 'accionable', ...CONCEPTOS_ASOCIABLES] as const;

/** Nobody knows yet what an unconfirmed entity is: nothing is dropped on it. */
export function accionAlSoltarEnEntidad(
  { tipo, desde, relacionadas }: DraggedConcept,
  entity: KnowledgeEntity,
): AccionAlSoltar | null {
  if (isUnconfirmed(entity) || String(desde ?? '') === String(entity.id)) return null;
  if (tipo !== 'tarea' && tipo !== 'accionable') {
    return SE_SUELTAN.some((kind) => kind === tipo) ? 'asociar' : null;
  }
  const type = tipoDeEntidad(entity);
  if (type === 'project') return 'mover';
  if (type === 'person') return null;
  // An action item has an organization, but no tags.
  const takes = tipo === 'tarea' ? Boolean(relacionadas) : type === 'organization';
  return takes ? 'relacion' : null;
}

/** As what each kind marks where it may be dropped, see `data-suelta`. */
const MARCAS: Record<string, string> = {
  accionable: 'propuesta',
  documento: 'archivo',
  canvas: 'archivo',
  clip: 'archivo',
  artefacto: 'archivo',
};

export const dropKindOf = (tipo: string): string => MARCAS[tipo] ?? tipo;

export const TODAS_LAS_MARCAS = [...new Set(SE_SUELTAN.map(dropKindOf))].join(' ');

/*
 * Runs a table of drops through accionAlSoltarEnEntidad and checks which action, or null, comes
 * back for a dragged thing and an entity type.
 */
import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { accionAlSoltarEnEntidad } from './accionAlSoltarEnEntidad';

test.each<[concept: object, type: KnowledgeEntity['type'], action: string | null]>([
  [{ tipo: 'tarea' }, 'project', 'mover'],
  [{ tipo: 'tarea', desde: '7' }, 'project', null],
  [{ tipo: 'tarea', relacionadas: {} }, 'person', null],
  [{ tipo: 'tarea', relacionadas: {} }, 'client', 'relacion'],
  [{ tipo: 'tarea', relacionadas: {} }, 'category', 'relacion'],
  [{ tipo: 'tarea' }, 'organization', null],
  [{ tipo: 'accionable' }, 'organization', 'relacion'],
  [{ tipo: 'accionable' }, 'entity', null],
  [{ tipo: 'artefacto' }, 'person', 'asociar'],
  [{ tipo: 'columna' }, 'project', null],
  [{ tipo: 'recap' }, undefined, null],
])('%j on a %s', (concept, type, action) => {
  // Without a type it is one that nobody has confirmed.
  const confianza = type ? 'confirmada' : 'sombra';
  const entity: KnowledgeEntity = {
    id: 7,
    canonical_name: 'Portal',
    confianza,
    ...(type && { type }),
  };
  // The row is spread last so that its `tipo` replaces the empty one. The entity has id 7, so the
  // row with `desde: '7'` drops a task where it already is and gets null.
  expect(accionAlSoltarEnEntidad({ tipo: '', id: 1, ...concept }, entity)).toBe(action);
});

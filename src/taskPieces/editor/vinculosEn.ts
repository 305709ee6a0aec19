import type { RelatedEntities } from '../../records/task';
import { conRelacionadas, relacionadas } from '../../records/taskRelations';
import type { CambiosDeVinculos } from './VinculosDeTarea';

/** Links what a form is about. `alCambiar` has all of it, with the one more or less. */
export function vinculosEn(
  related_entities: RelatedEntities,
  alCambiar: (related: RelatedEntities) => void,
): CambiosDeVinculos {
  const task = { related_entities };
  return {
    vincular(dimension, { id, canonical_name: name }) {
      const now = relacionadas(task, dimension);
      if (now.some((item) => String(item.id) === String(id))) return;
      alCambiar(conRelacionadas(task, dimension, [...now, { id, name }]));
    },
    desvincular(dimension, { id }) {
      const others = relacionadas(task, dimension).filter((item) => item.id !== id);
      alCambiar(conRelacionadas(task, dimension, others));
    },
  };
}

import { type Dispatch, type SetStateAction, useState } from 'react';
import type { ScreenTask } from '../../records/task';
import { cambiosDeEdicion, type EdicionDeTarea, edicionDe, edicionNueva } from './edition';

/**
 * What the editor of a task holds. It keeps only what was changed in it: the other fields follow the task, so
 * that saving takes back nothing that somebody else changed meanwhile.
 */
export function useEdicion(
  task: ScreenTask | null,
  inicial: EdicionDeTarea | undefined,
): [EdicionDeTarea, Dispatch<SetStateAction<EdicionDeTarea>>] {
  const [nueva, setNueva] = useState(() => inicial ?? edicionNueva());
  const [propios, setPropios] = useState(() => (task && inicial ? cambiosDe(task, inicial) : {}));
  if (!task) return [nueva, setNueva];

  const completa = (own: Partial<EdicionDeTarea>) => ({ ...edicionDe(task), ...own });
  return [
    completa(propios),
    (next) =>
      setPropios((own) => cambiosDe(task, typeof next === 'function' ? next(completa(own)) : next)),
  ];
}

function cambiosDe(task: ScreenTask, edition: EdicionDeTarea): Partial<EdicionDeTarea> {
  const { description_base: base = task.description ?? null } = edition;
  const changes = cambiosDeEdicion(task, edition);
  return {
    ...changes,
    related_entities: edition.related_entities,
    estadoExternoPedido: edition.estadoExternoPedido,
    description_base: 'description' in changes ? base : undefined,
  };
}

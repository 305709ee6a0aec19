import { useState } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import type { Herramienta, RelatedEntities, ScreenTask } from '../../records/task';
import { HERRAMIENTAS, herramientaDeTarea } from '../../records/taskReadOnly';
import {
  CAMPO_DE_DESTINO,
  type DestinoExterno,
  destinoInicial,
  esDestino,
  NINGUNO,
  proyectosCon,
} from './destinos';
import { useHerramientas } from './useHerramientas';

export interface CampoDeDestino {
  herramienta: Herramienta;
  opciones: DestinoExterno[];
  valor: string | null;
  /** The task was born there: to choose another place moves it. */
  esOrigen: boolean;
}

interface Options {
  /** Null on a board that somebody else shares: where its tasks go is their business. */
  workspaceId: string | null;
  task: ScreenTask | null;
  related: RelatedEntities | null | undefined;
}

export interface DestinosDeTarea {
  campos: CampoDeDestino[];
  /** Notes a choice, and answers what of the task's relations changes with it. */
  elegir: (herramienta: Herramienta, value: string) => RelatedEntities;
  /** What the fields say and the task doesn't yet. */
  propuestos: RelatedEntities;
}

/** Where a task also lives, or shall be created. */
export function useDestinos({ workspaceId, task, related }: Options): DestinosDeTarea {
  const { destinos } = useHerramientas(workspaceId);
  const { rows: entidades } = useRows(ENTITIES, workspaceId);
  const [elegidos, setElegidos] = useState<Partial<Record<Herramienta, string>>>({});
  const [alAbrir] = useState(related);
  const born = task && herramientaDeTarea(task);
  const contextOf = (herramienta: Herramienta) => ({
    herramienta,
    entidades,
    destinos: destinos[herramienta],
  });

  const proposed = (herramienta: Herramienta) =>
    elegidos[herramienta] ?? destinoInicial(contextOf(herramienta), task, alAbrir);
  const clickup = proposed('clickup');
  // One tool at most is proposed.
  const jira = elegidos.jira ?? (esDestino(clickup) ? null : proposed('jira'));
  const valores = { clickup, jira };

  const campos = HERRAMIENTAS.flatMap((herramienta): CampoDeDestino[] => {
    const { opciones } = destinos[herramienta];
    const valor = valores[herramienta];
    const esOrigen = born === herramienta;
    const isShown = opciones.length > 0 && (born ? esOrigen && valor !== null : true);
    return isShown ? [{ herramienta, opciones, valor, esOrigen }] : [];
  });
  const isNew = ({ herramienta, valor, esOrigen }: CampoDeDestino) =>
    !esOrigen && valor !== null && related?.[CAMPO_DE_DESTINO[herramienta]] !== valor;
  return {
    campos,
    propuestos: Object.fromEntries(
      campos.filter(isNew).map(({ herramienta, valor }) => [CAMPO_DE_DESTINO[herramienta], valor]),
    ),
    elegir(herramienta, value) {
      const other = herramienta === 'clickup' ? 'jira' : 'clickup';
      const leaves = esDestino(value) && !born && destinos[other].opciones.length > 0;
      const next = { [herramienta]: value, ...(leaves ? { [other]: NINGUNO } : {}) };
      setElegidos((before) => ({ ...before, ...next }));
      return {
        projects: proyectosCon(contextOf(herramienta), related, value),
        [CAMPO_DE_DESTINO[herramienta]]: value,
        ...(leaves ? { [CAMPO_DE_DESTINO[other]]: NINGUNO } : {}),
      };
    },
  };
}

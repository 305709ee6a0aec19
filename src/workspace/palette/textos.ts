import { callForData } from '../../backend/calls/request';
import { traducir } from '../../i18n';
import {
  empiezaPalabra,
  type FoundInTexts,
  lugarDe,
  palabrasDe,
  plegar,
} from '../../records/search';
import type { SeccionDeResultado } from './buscar';
import type { FilaDePaleta } from './filas';
import {
  filaDeCanvas,
  filaDeClip,
  filaDeDocumento,
  filaDeNota,
  filaDeRecap,
  filaDeTarea,
} from './filasDeDatos';
import type { Indice } from './indice';

/** What the server found in the texts for a query. */
export interface EnTextos {
  query: string;
  found: FoundInTexts;
}

const NADA: FoundInTexts = {
  daily_notes: [],
  documents: [],
  meetings: [],
  tasks: [],
  clips: [],
  canvases: [],
};

export async function buscarEnTextos(
  workspaceId: string,
  query: string,
  token: string | null,
): Promise<EnTextos> {
  const fields = { workspace_id: workspaceId, q: query };
  const found = await callForData('palette-search', fields, token, 'GET');
  return { query, found: found ?? NADA };
}

/** The rows of an answer. Until the one for a new query is there, those of the last that still hold it. */
export function seccionesDeTextos(
  { query, found }: EnTextos,
  next: string,
  indice: Indice | undefined,
): SeccionDeResultado[] {
  const palabras = palabrasDe(next);
  const holds = (text: string) => {
    const plegado = plegar(text);
    return palabras.every((palabra) => {
      const lugar = lugarDe(palabra, plegado);
      return lugar >= 0 && empiezaPalabra(plegado, lugar);
    });
  };
  const rows = <Item extends { line: string; name?: string; title?: string }>(
    items: Item[],
    fila: (item: Item) => FilaDePaleta,
  ) =>
    items
      .filter(
        ({ line, name, title }) => query === next || holds(`${name ?? ''} ${title ?? ''} ${line}`),
      )
      .map((item) => ({ subtitle: item.line, ...fila(item) }));

  const notas = rows(found.daily_notes, filaDeNota).map(({ subtitle: _, ...nota }) => nota);
  return [
    { titulo: traducir('Notas diarias'), filas: notas },
    {
      titulo: traducir('En el texto'),
      filas: [
        ...rows(found.documents, (documento) => filaDeDocumento(documento, indice?.carpeta)),
        ...rows(found.meetings, filaDeRecap),
        ...rows(found.tasks, filaDeTarea),
        ...rows(found.clips, filaDeClip),
        ...rows(found.canvases, (canvas) => filaDeCanvas(canvas, indice?.carpeta)),
      ],
    },
  ];
}

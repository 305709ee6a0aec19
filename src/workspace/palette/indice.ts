import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { plegar, type WorkspaceNames } from '../../records/search';
import type { SeccionConBusqueda } from '../../ui/kit';
import type { FilaDePaleta } from './filas';
import {
  filaDeArchivo,
  filaDeCanvas,
  filaDeClip,
  filaDeDocumento,
  filaDeEntidad,
  filaDeRecap,
  filaDeTarea,
} from './filasDeDatos';

/** Something that can be found by its name. */
interface Entrada {
  /** Its names without case and accents, each between line ends. */
  plegado: string;
  /** Made only for what is shown. */
  fila: () => FilaDePaleta;
}

export interface SeccionDeIndice {
  titulo: string;
  entradas: Entrada[];
  /** The section of the screen that can show all results. */
  todas?: SeccionConBusqueda;
}

export interface Indice {
  secciones: SeccionDeIndice[];
  entidades: { plegado: string; entidad: KnowledgeEntity }[];
  /** The name of the folder with that id. */
  carpeta: (id: number | null | undefined) => string | undefined;
}

/** Makes names ready to be looked through at every key. */
export function indexar(names: WorkspaceNames): Indice {
  const folders = new Map(names.documents.map(({ id, name }) => [id, name]));
  const carpeta: Indice['carpeta'] = (id) => (id ? folders.get(id) : undefined);
  const people = names.entities.filter(({ type }) => type === 'person');
  const others = names.entities.filter(({ type }) => type !== 'person');
  const entitySection = (titulo: string, entities: WorkspaceNames['entities']) =>
    seccion(
      titulo,
      entities,
      ({ canonical_name, aliases = [] }) => [canonical_name, ...aliases],
      filaDeEntidad,
    );

  return {
    carpeta,
    entidades: entidadesDe(names),
    secciones: [
      {
        ...seccion(traducir('Documentos'), names.documents, nombre, (documento) =>
          filaDeDocumento(documento, carpeta),
        ),
        todas: 'docs',
      },
      { ...seccion(traducir('Recaps'), names.meetings, nombre, filaDeRecap), todas: 'recaps' },
      { ...seccion(traducir('Tareas'), names.tasks, titulo, filaDeTarea), todas: 'tasks' },
      entitySection(traducir('Personas'), people),
      entitySection(traducir('Atlas'), others),
      seccion('Canvas', names.canvases, nombre, (canvas) => filaDeCanvas(canvas, carpeta)),
      seccion(
        traducir('Archivos'),
        names.files,
        ({ file_name }) => [file_name],
        (archivo) => filaDeArchivo(archivo, carpeta),
      ),
      seccion(traducir('Clips'), names.clips, titulo, filaDeClip),
    ],
  };
}

export const entidadesDe = ({ entities }: WorkspaceNames): Indice['entidades'] =>
  entities.map((entidad) => ({ plegado: plegar(entidad.canonical_name), entidad }));

export function seccion<Item>(
  titulo: string,
  items: readonly Item[],
  nombres: (item: Item) => readonly string[],
  fila: (item: Item) => FilaDePaleta,
): SeccionDeIndice {
  return {
    titulo,
    entradas: items.map((item) => ({
      plegado: plegar(`\n${nombres(item).join('\n')}\n`),
      fila: () => fila(item),
    })),
  };
}

const nombre = ({ name }: { name: string }) => [name];
const titulo = ({ title }: { title: string }) => [title];

import { createDocumentRequest } from '../../backend/calls/documents';
import { createTask } from '../../backend/calls/tasks';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { newUuid } from '../../platform/uuid';
import type { KnowledgeEntity } from '../../records/entity';
import { bloquesDeMarkdown } from '../../records/markdown';
import { conIds } from '../../records/richContent';
import { relacionadasDeEntidad } from '../../records/task';
import { estadoDeLugar, type Lugar } from '../navigation/place';
import { escribirNavegacion } from '../navigation/state';
import type { Caminos } from '../navigation/useLugar';
import { useTrabajo } from '../notices/jobs/useTrabajo';
import { nombreYTexto } from './nombreYTexto';
import { useSigueEn } from './useSigueEn';

export interface Creacion {
  text: string;
  action: 'daily' | 'task' | 'doc';
  entidad?: KnowledgeEntity;
}

interface Opciones {
  workspaceId: string | null;
  /** Where the person is. */
  lugar: Lugar;
  abrir: Caminos['abrir'];
  anotar: (texto: string) => void;
}

const SHOWN = 40;

/** Makes a task, a document or a line of today's note out of a text, and shows it. */
export function useCreacionRapida({ workspaceId, lugar, abrir, anotar }: Opciones) {
  const { getToken } = useAuth();
  const aqui = `${workspaceId}${escribirNavegacion(estadoDeLugar(lugar), '')}`;
  const sigueEn = useSigueEn(aqui);
  const {
    trabajo: quickJob,
    empezar,
    terminar,
    cerrar,
  } = useTrabajo<{ label: string; doneLabel?: string }>({ done: 4_000, error: 6_000 });

  async function crearTarea(workspace: string, text: string, entidad?: KnowledgeEntity) {
    const { nombre: title, cuerpo } = nombreYTexto(text);
    const related_entities = entidad && relacionadasDeEntidad(entidad);
    const task = { title, description: cuerpo || undefined, related_entities };
    return (await createTask(workspace, task, getToken())).data;
  }

  function crearDocumento(workspace: string, text: string) {
    const { nombre, cuerpo } = nombreYTexto(text);
    const content = cuerpo && JSON.stringify(conIds(bloquesDeMarkdown(cuerpo), newUuid));
    return createDocumentRequest(workspace, nombre, content, getToken());
  }

  /** Answers whether there is something new: else whoever asked still has the text. */
  async function crear({ text, action, entidad }: Creacion): Promise<boolean> {
    const titulo = text.trim();
    if (!titulo || !workspaceId) return false;
    if (action === 'daily') {
      anotar(titulo);
      abrir.seccion('dailynotes');
      return true;
    }

    const isTask = action === 'task';
    const id = Date.now();
    empezar({ id, label: isTask ? traducir('Creando tarea…') : traducir('Creando documento…') });
    try {
      const created = isTask
        ? await crearTarea(workspaceId, titulo, entidad)
        : await crearDocumento(workspaceId, titulo);
      if (!created?.id) throw new Error('The reply holds no id');
      const done = isTask ? traducir('Tarea creada') : traducir('Documento creado');
      terminar('done', { id, label: '', doneLabel: `${done} · ${short(titulo)}` });
      // A server that was away may answer much later: whoever is elsewhere by then stays there.
      if (sigueEn(aqui)) abrir[isTask ? 'tarea' : 'documento'](created.id);
      return true;
    } catch (error) {
      console.error('[cmdk] crear:', error);
      const failed = isTask
        ? traducir('No se pudo crear la tarea')
        : traducir('No se pudo crear el documento');
      terminar('error', { id, label: failed });
      return false;
    }
  }

  return { quickJob, cerrarTrabajo: cerrar, crear };
}

const short = (text: string) => (text.length > SHOWN ? `${text.slice(0, SHOWN)}…` : text);

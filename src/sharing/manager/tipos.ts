import { traducir } from '../../i18n';

const DE_ESTE_ESPACIO = traducir('Documentos y recaps compartidos de este workspace');

export const SECCIONES = [
  { id: 'public', label: traducir('Publicados'), bajada: DE_ESTE_ESPACIO },
  { id: 'collab', label: traducir('Colaboradores'), bajada: DE_ESTE_ESPACIO },
  {
    id: 'withme',
    label: traducir('Conmigo'),
    bajada: traducir('Documentos y recaps que otros compartieron con vos'),
  },
  {
    id: 'tableros',
    label: traducir('Tableros'),
    bajada: traducir('Tableros de Tareas: los que compartís y los que te comparten'),
  },
  { id: 'links', label: traducir('Vinculados'), bajada: DE_ESTE_ESPACIO },
] as const;

export type Seccion = (typeof SECCIONES)[number]['id'];

/** What every section of the manager is handed. */
export interface DeSeccion {
  workspaceId: string;
  /** What rows are searched for. */
  filtro: string;
  /** When the person had last looked, before the manager was opened. */
  visto: string | null;
  setError: (text: string) => void;
  cerrar: () => void;
}

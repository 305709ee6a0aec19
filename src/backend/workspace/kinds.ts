import { traducir } from '../../i18n';
import type { WorkspaceSettings } from '../../records/workspace';

export type ClaseDeWorkspace = NonNullable<WorkspaceSettings['ws_type']>;

interface WorkspaceKind {
  value: ClaseDeWorkspace;
  stored: 'team' | 'personal';
  icon: string;
  label: string;
  description: string;
}

/** What a workspace is for, in the order offered. The server keeps only the two-way `stored` split. */
export const TIPOS_DE_WORKSPACE: readonly WorkspaceKind[] = [
  {
    value: 'work',
    stored: 'team',
    icon: '💼',
    label: traducir('Trabajo'),
    description: traducir('Proyectos, clientes, reuniones profesionales'),
  },
  {
    value: 'personal',
    stored: 'personal',
    icon: '🏠',
    label: traducir('Personal'),
    description: traducir('Vida personal, hábitos, finanzas'),
  },
  {
    value: 'study',
    stored: 'personal',
    icon: '📚',
    label: traducir('Estudio'),
    description: traducir('Cursos, investigación, aprendizaje'),
  },
];

export function tipoGuardado(clase: ClaseDeWorkspace): 'team' | 'personal' {
  return TIPOS_DE_WORKSPACE.find((tipo) => tipo.value === clase)?.stored ?? 'personal';
}

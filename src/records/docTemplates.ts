import { ownTemplates } from './ownTemplates';
import type { DocTemplate, WorkspaceSettings } from './workspace';

/** A kind of document that the assistant can write. */
export type DocKind = Omit<DocTemplate, 'structure'> & {
  /** Made in this workspace, with a structure of its own. */
  custom?: true;
  structure?: string;
  description?: string;
};

/** What the assistant is asked for, where nothing else is chosen. */
export const DEFAULT_DOC_KIND = 'brief';

/** Their names and descriptions are translated where they are shown. */
export const DOC_GENERATION_KINDS: readonly DocKind[] = [
  {
    id: 'brief',
    emoji: '⚡',
    label: 'Brief',
    description: 'Puntos clave de cada documento hijo.',
  },
  {
    id: 'unify',
    emoji: '🔀',
    label: 'Unificar',
    description: 'Fusiona todo el árbol en un único doc.',
  },
  { id: 'outline', emoji: '📑', label: 'Índice', description: 'Estructura jerárquica del árbol.' },
  {
    id: 'actions',
    emoji: '✅',
    label: 'Acciones',
    description: 'Tareas y compromisos de los hijos.',
  },
];

const STUDY_KINDS: readonly DocKind[] = [
  {
    id: 'study_guide',
    emoji: '📚',
    label: 'Guía de estudio',
    description: 'Conceptos, definiciones y qué conviene recordar.',
  },
  {
    id: 'qa_review',
    emoji: '🧠',
    label: 'Preguntas de repaso',
    description: 'Preguntas y respuestas para autoevaluarte.',
  },
];

export const MAX_CUSTOM_DOC_TEMPLATES = 2;

type Settings = Pick<WorkspaceSettings, 'ws_type' | 'doc_templates'> | null | undefined;

/** The kinds that a workspace wrote itself. */
export const customDocTemplates = (settings: Settings) =>
  ownTemplates(settings?.doc_templates, MAX_CUSTOM_DOC_TEMPLATES);

export const docTemplatesFor = (settings: Settings): DocKind[] => [
  ...(settings?.ws_type === 'study' ? STUDY_KINDS : []),
  ...DOC_GENERATION_KINDS,
  ...customDocTemplates(settings),
];

export const DEFAULT_DOC_STRUCTURE = `# [Título del documento]

## De qué se trata
[2-3 oraciones: qué cubre este documento y de qué material sale]

## Estado actual
- [Tema] — [dónde está parado, en una oración densa]

## Definiciones y acuerdos
→ [Qué quedó definido y de qué documento sale]

## Puntos abiertos
- [Lo que todavía no está resuelto]

## Próximos pasos
- [ ] [Acción concreta] — [Responsable] [fecha si aparece]`;

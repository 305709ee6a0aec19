import type { SummaryOptions } from '../../backend/calls/summary';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { ownTemplates } from '../../records/ownTemplates';
import type { WorkspaceRecord } from '../../records/workspace';

/** What a summary is written like. */
export interface RecapStyle {
  id: string;
  emoji: string;
  label: string;
  description?: string;
  /** Made in this workspace, with a structure of its own. */
  custom?: true;
  structure?: string;
}

export const DEFAULT_RECAP_STYLE = 'structured';
export const MAX_RECAP_TEMPLATES = 4;

/** Their names and descriptions are translated where they are shown. */
const STYLES = {
  auto: ['🪄', 'Automático', 'La estructura que mejor le quede a la reunión.'],
  structured: ['🧱', 'Estructurado', 'Por temas, con decisiones, tareas y preguntas abiertas.'],
  narrative: ['📖', 'Narrativo', 'Lo que pasó, contado en prosa y en orden.'],
  executive: ['🎯', 'Ejecutivo', 'Decisiones, riesgos y próximos pasos. Para leer apurado.'],
  action_items: ['✅', 'Tareas', 'Sobre todo qué hay que hacer, quién y para cuándo.'],
  standup: ['🧍', 'Daily', 'Por persona: qué hizo, qué va a hacer y qué la frena.'],
  interview: ['🎙️', 'Entrevista', 'Preguntas y respuestas por tema, con citas.'],
  legal: ['⚖️', 'Legal', 'Hechos, posturas, acuerdos y obligaciones con fecha.'],
  study_guide: ['📚', 'Guía de estudio', 'Conceptos, definiciones y qué conviene recordar.'],
  qa_review: ['🧠', 'Preguntas de repaso', 'Preguntas y respuestas para autoevaluarte.'],
  lecture: ['🎓', 'Clase', 'El hilo de lo expuesto: ideas, razones, ejemplos y referencias.'],
  journal: ['📔', 'Diario personal', 'En primera persona: qué pasó y qué queda.'],
  sermon: ['🕊️', 'Prédica', 'El mensaje, los pasajes en que se apoya y qué propone.'],
  rehearsal: ['🎭', 'Ensayo', 'Qué se ensayó, qué salió bien y qué hay que corregir.'],
  soap: ['🩺', 'Consulta clínica', 'Subjetivo, objetivo, evaluación y plan.'],
} as const;

type StyleId = keyof typeof STYLES;

/** By what a workspace is for. */
const OFFERED: Record<'work' | 'study' | 'personal', readonly StyleId[]> = {
  work: [
    ...(['structured', 'auto', 'executive', 'action_items', 'narrative', 'standup'] as const),
    ...(['interview', 'legal', 'soap'] as const),
  ],
  study: ['structured', 'auto', 'study_guide', 'qa_review', 'lecture', 'narrative', 'interview'],
  personal: ['structured', 'auto', 'narrative', 'journal', 'lecture', 'sermon', 'rehearsal'],
};

type Workspace = Pick<WorkspaceRecord, 'settings'> | null | undefined;

/** The styles that a workspace wrote itself. */
export const customRecapTemplates = (workspace: Workspace): RecapStyle[] =>
  ownTemplates(workspace?.settings?.recap_templates, MAX_RECAP_TEMPLATES);

/** Every style that a workspace can choose. */
export const recapStyles = (workspace: Workspace): RecapStyle[] => [
  ...OFFERED[workspace?.settings?.ws_type ?? 'work'].map((id) => {
    const [emoji, label, description] = STYLES[id];
    return { id, emoji, label, description };
  }),
  ...customRecapTemplates(workspace),
];

/** What a summary in this style is asked for with. */
export function recapStyleOptions(
  workspace: Workspace,
  id: string,
): Pick<SummaryOptions, 'template' | 'templateStructure'> {
  const style = recapStyles(workspace).find((each) => each.id === id);
  if (style?.custom) return { template: 'custom', templateStructure: style.structure };
  return { template: style?.id ?? DEFAULT_RECAP_STYLE };
}

const lastKey = (workspaceId: string) => `qv_recap_style_${workspaceId}`;

/** The next choice in the workspace starts on this style. */
export const rememberRecapStyle = (workspaceId: string, id: string) =>
  writeText(lastKey(workspaceId), id);

export function initialRecapStyle(workspace: WorkspaceRecord | null | undefined): string {
  const last = workspace && readText(lastKey(workspace.id));
  return recapStyles(workspace).find(({ id }) => id === last)?.id ?? DEFAULT_RECAP_STYLE;
}

/** Where a new style of one's own starts from. */
export const RECAP_TEMPLATE_EXAMPLE = [
  traducir('# [Título de la reunión]'),
  traducir('## En pocas palabras\n[2-3 oraciones: para qué se juntaron y en qué quedaron]'),
  traducir('## Temas\n- [Tema] — [qué se dijo, con el dato concreto]'),
  traducir('## Decisiones\n- [Qué se decidió] — [por qué]'),
  traducir('## Próximos pasos\n- [ ] [Acción concreta] — [responsable] [fecha si se dijo]'),
  traducir('## Preguntas abiertas\n- [Lo que quedó sin resolver]'),
].join('\n\n');

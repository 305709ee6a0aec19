import { traducir } from '../i18n';
import type { WorkspaceRecord } from '../records/workspace';

/** What a digest is written like. */
export interface PlantillaDeDigest {
  id: string;
  emoji: string;
  label: string;
  desc?: string;
  /** A skeleton in Markdown, of the workspace's own ones. */
  structure?: string;
  custom?: true;
}

export const MAX_PLANTILLAS_DE_DIGEST = 2;

const PLANTILLAS_DE_SIEMPRE: readonly PlantillaDeDigest[] = [
  {
    id: 'narrative',
    emoji: '📖',
    label: traducir('Narrativo'),
    desc: traducir('Cuenta qué pasó en el período, en prosa y con hilo temporal.'),
  },
  {
    id: 'executive',
    emoji: '🎯',
    label: traducir('Ejecutivo'),
    desc: traducir('Titulares, decisiones y riesgos. Para leer en dos minutos.'),
  },
  {
    id: 'by_project',
    emoji: '🗂️',
    label: traducir('Por proyecto'),
    desc: traducir('Agrupado por proyecto o cliente, con estado y próximos pasos.'),
  },
];

type ConPlantillas = Pick<WorkspaceRecord, 'settings'> | null | undefined;

export const plantillasDeDigest = (workspace: ConPlantillas): PlantillaDeDigest[] => [
  ...PLANTILLAS_DE_SIEMPRE,
  ...plantillasPropias(workspace),
];

/** The styles that the workspace's people have written themselves. */
export function plantillasPropias(workspace: ConPlantillas): PlantillaDeDigest[] {
  const stored = workspace?.settings?.report_templates;
  if (!Array.isArray(stored)) return [];
  return stored
    .filter((plantilla) => plantilla?.id && plantilla.label)
    .slice(0, MAX_PLANTILLAS_DE_DIGEST)
    .map((plantilla) => ({ ...plantilla, emoji: plantilla.emoji || '✨', custom: true }));
}

/** Where a new style of one's own starts from. */
export const ESTRUCTURA_DE_DIGEST_DE_EJEMPLO = `# [Período]

## Lo que importa
[3-4 líneas: lo que un lector apurado necesita saber y nada más]

## Avances
- [Proyecto o frente] — [qué se movió, con el dato concreto]

## Decisiones tomadas
- [Qué se decidió] — [por qué, y quién queda a cargo]

## Trabado
- [Qué está frenado] — [qué hace falta para destrabarlo]

## Próximo período
- [Qué viene] — [para cuándo]`;

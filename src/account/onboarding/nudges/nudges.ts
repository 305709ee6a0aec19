import { traducir } from '../../../i18n';
import { readJson, writeJson } from '../../../platform/storage';

/** What the person is doing, as far as a tip depends on it. */
export interface NudgeContext {
  activeTab: string;
  /** Null as long as nobody knows. */
  hasRecaps: boolean | null;
  openType: string | null;
}

/** The sections that a tip leads to. */
export type Destino = 'transcriber' | 'canvas' | 'status';

export interface Nudge {
  id: string;
  /** The higher one comes first. */
  priority: number;
  /** Belongs to the first steps: it waits for a quiet moment instead of its turn among the tips. */
  onboarding?: true;
  /** How long it stays away once it was shown, and once somebody answered it. */
  cooldownDays: number;
  dismissDays: number;
  eligible: (context: NudgeContext) => boolean;
  grad: readonly [from: string, to: string];
  icon: string;
  tag: string;
  title: string;
  body: string;
  cta: string;
  action?: (onNavigate: (seccion: Destino) => void) => void;
}

export const NUDGES: readonly Nudge[] = [
  {
    id: 'recap-onboarding',
    priority: 100,
    onboarding: true,
    cooldownDays: 1.5,
    dismissDays: 5,
    eligible: ({ hasRecaps }) => hasRecaps === false,
    grad: ['#0070F9', '#9951FF'],
    icon: '🎙️',
    tag: traducir('EMPEZÁ ACÁ'),
    title: traducir('Convertí tus reuniones en conocimiento'),
    body: traducir(
      'Grabá un recap y la IA te da el resumen, los puntos clave y las tareas. Nunca más tomes notas a mano ni te olvides de lo que se dijo.',
    ),
    cta: traducir('Grabar mi primer recap'),
    action: (onNavigate) => onNavigate('transcriber'),
  },
  {
    id: 'feat-ai-edit',
    priority: 22,
    cooldownDays: 3,
    dismissDays: 8,
    eligible: ({ openType }) => openType === 'document',
    grad: ['#9951FF', '#ec4899'],
    icon: '✨',
    tag: traducir('IA'),
    title: traducir('Editá con IA sin salir del documento'),
    body: traducir(
      'Seleccioná texto para resumir, reescribir, traducir o cambiar el tono. La barra de IA aparece al seleccionar.',
    ),
    cta: traducir('Entendido'),
  },
  {
    id: 'feat-canvas',
    priority: 12,
    cooldownDays: 4,
    dismissDays: 10,
    eligible: ({ activeTab }) => activeTab !== 'canvas',
    grad: ['#14b8a6', '#00A2FF'],
    icon: '🎨',
    tag: traducir('DESCUBRÍ'),
    title: traducir('Ordená ideas en un Canvas visual'),
    body: traducir(
      'Un lienzo infinito para mapear proyectos, conectar ideas y pensar en grande. Perfecto para lluvia de ideas.',
    ),
    cta: traducir('Abrir Canvas'),
    action: (onNavigate) => onNavigate('canvas'),
  },
  {
    id: 'feat-atlas',
    priority: 12,
    cooldownDays: 4,
    dismissDays: 10,
    eligible: ({ activeTab }) => activeTab !== 'status',
    grad: ['#0070F9', '#00A2FF'],
    icon: '🧭',
    tag: traducir('DESCUBRÍ'),
    title: traducir('Atlas conecta todo tu conocimiento'),
    body: traducir(
      'Personas, proyectos y temas se enlazan solos entre recaps y documentos. Descubrí relaciones que no sabías que existían.',
    ),
    cta: traducir('Explorar Atlas'),
    action: (onNavigate) => onNavigate('status'),
  },
  {
    id: 'feat-slash',
    priority: 14,
    cooldownDays: 4,
    dismissDays: 10,
    eligible: ({ openType }) => openType === 'document',
    grad: ['#ec4899', '#9951FF'],
    icon: '⌨️',
    tag: traducir('TIP'),
    title: traducir('Escribí “/” para el menú de comandos'),
    body: traducir(
      'Encabezados, listas, tablas, bloques de IA y más — todo desde el teclado. La forma más rápida de dar formato.',
    ),
    cta: traducir('Buenísimo'),
  },
];

const INACTIVE_MS = 40_000;
const BETWEEN_TIPS_MS = 4 * 60_000;

/** What may be shown now; of several, any. `lastActivity` and `lastShown` are moments. */
export function nudgesForNow(
  context: NudgeContext,
  { now, lastActivity, lastShown }: { now: number; lastActivity: number; lastShown: number },
): Nudge[] {
  const free = NUDGES.filter((nudge) => nudge.eligible(context) && !nudgeEnPausa(nudge.id, now));
  const firstSteps = free.filter(({ onboarding }) => onboarding);
  if (firstSteps.length > 0 && now - lastActivity >= INACTIVE_MS) return firstSteps;
  if (now - lastShown < BETWEEN_TIPS_MS) return [];
  const tips = free.filter(({ onboarding }) => !onboarding);
  const highest = Math.max(...tips.map(({ priority }) => priority));
  return tips.filter(({ priority }) => priority === highest);
}

const KEY = 'qv:nudges:v2';
const DAY_MS = 24 * 3_600_000;

type Pauses = Record<string, { until: number } | undefined>;

function readPauses(): Pauses {
  const stored = readJson(KEY);
  return stored && typeof stored === 'object' && !Array.isArray(stored) ? (stored as Pauses) : {};
}

export const nudgeEnPausa = (id: string, now: number): boolean =>
  Number(readPauses()[id]?.until) > now;

/** Keeps it away for some days from now on, whatever was decided before. */
export function posponerNudge(id: string, days: number): void {
  writeJson(KEY, { ...readPauses(), [id]: { until: Date.now() + days * DAY_MS } });
}

import { estaCerrada, type Herramienta, type ScreenTask } from './task';

const MOTIVOS_DE_HERRAMIENTA = [
  'caida',
  'caida_ajena',
  'conectar',
  'sin_permiso',
  'lector',
] as const;
type MotivoDeHerramienta = (typeof MOTIVOS_DE_HERRAMIENTA)[number];

/** Why a task can't be changed here. */
export type ReadOnlyReason =
  'compartida' | 'cerrada' | 'otro' | Herramienta | `${MotivoDeHerramienta}_${Herramienta}`;

type ConPermisos = Pick<
  Partial<ScreenTask>,
  | 'read_only'
  | 'hecha'
  | 'status'
  | 'sharedViaPerson'
  | 'conexionCaida'
  | 'externa'
  | 'source_type'
  | 'source'
>;

/** What comes out of the done list is changed by opening it again. */
export const esSoloLectura = (task: ConPermisos | null | undefined): boolean =>
  Boolean(task?.read_only || task?.hecha);

export function motivoSoloLectura(task: ConPermisos): ReadOnlyReason | null {
  if (!esSoloLectura(task)) return null;
  if (task.sharedViaPerson) return 'compartida';
  if (task.hecha) return 'cerrada';
  if (task.conexionCaida) return `caida_${task.conexionCaida}`;
  return motivoDeTablero(task.externa) ?? herramientaDeTarea(task) ?? motivoPropio(task);
}

const motivoPropio = (task: ConPermisos) => (estaCerrada(task) ? 'cerrada' : 'otro');

function motivoDeTablero(externa: ScreenTask['externa']): ReadOnlyReason | null {
  const motivo = MOTIVOS_DE_HERRAMIENTA.find(
    (each) => each === (externa?.edicion === 'caida' ? 'caida_ajena' : externa?.edicion),
  );
  return externa && motivo ? `${motivo}_${externa.herramienta}` : null;
}

/** The outside tool that a task mirrors. */
export function herramientaDeTarea(
  task: Pick<ConPermisos, 'source_type' | 'source'>,
): Herramienta | null {
  const origins = [task.source_type, task.source];
  return HERRAMIENTAS.find((herramienta) => origins.includes(herramienta)) ?? null;
}

export const HERRAMIENTAS = ['clickup', 'jira'] as const satisfies readonly Herramienta[];

/** The parts of a reason that lies with an outside tool. */
export function partesDelMotivo(
  motivo: string | null | undefined,
): { tipo: MotivoDeHerramienta; herramienta: Herramienta } | null {
  for (const tipo of MOTIVOS_DE_HERRAMIENTA) {
    const herramienta = HERRAMIENTAS.find((each) => motivo === `${tipo}_${each}`);
    if (herramienta) return { tipo, herramienta };
  }
  return null;
}

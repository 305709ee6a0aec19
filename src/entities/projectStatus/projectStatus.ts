import { traducir } from '../../i18n';
import { daysBetween } from '../../records/days';
import { duracionEnPalabras } from '../../records/durations';
import type { DesgloseDeTiempo, EntradaDelPanel } from '../../records/projectPanel';

/** How much goes on in a project. */
export type ProjectState = 'activo' | 'tibio' | 'nuevo' | 'quieto';

const HOUR = 60;
const SHORT = 45;
/** For so many days a new project counts as new. */
const NEW_DAYS = 14;

export function stateOf(
  { dedicacion_30d: month = 0, dedicacion_7d: week = 0, creado }: EntradaDelPanel,
  today: string,
): ProjectState {
  if (month >= 2 * HOUR || week >= SHORT) return 'activo';
  if (month >= SHORT) return 'tibio';
  const age = daysBetween(creado ?? '', today);
  return age !== null && age < NEW_DAYS ? 'nuevo' : 'quieto';
}

/** How a project is doing, in words, and where those come from. */
export interface StatusLine {
  estado: ProjectState;
  fuente: 'digest' | 'datos';
  texto: string;
}

export function statusLineOf(
  card: EntradaDelPanel,
  digest: readonly string[] = [],
  today: string,
): StatusLine {
  const estado = stateOf(card, today);
  if (digest.length > 0) {
    // The lines of a list say whom they are about, and end without a stop.
    const lines = digest.map((line) => line.replace(` · ${card.nombre}`, ''));
    const texto = lines.map((line) => (/[.!?…]$/.test(line) ? line : `${line}.`)).join(' ');
    return { estado, fuente: 'digest', texto };
  }
  const sources = card.desglose_30d && desglose(card.desglose_30d);
  const texto = sources || traducir('sin movimiento en los últimos 30 días');
  return { estado, fuente: 'datos', texto };
}

/** What the time went into: "reuniones 2 h · tareas 45 min". */
export function desglose({
  reuniones = 0,
  diario = 0,
  renglones = 0,
  tareas = 0,
}: Partial<DesgloseDeTiempo>): string {
  return [
    reuniones > 0 && traducir('reuniones {{t}}', { t: duracionEnPalabras(reuniones) }),
    diario > 0 &&
      (renglones > 1
        ? traducir('Diario {{t}} ({{n}} renglones)', {
            t: duracionEnPalabras(diario),
            n: renglones,
          })
        : traducir('Diario {{t}}', { t: duracionEnPalabras(diario) })),
    tareas > 0 && traducir('tareas {{t}}', { t: duracionEnPalabras(tareas) }),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** Why a project stands as it does, line by line. Whoever only reads hasn't made it. */
export function reasonsFor(card: EntradaDelPanel, state: ProjectState, mayWrite = true): string[] {
  const { dedicacion_30d = 0, dedicacion_7d = 0, desglose_30d, dias_quieto: quiet = null } = card;
  const sources = desglose_30d && desglose(desglose_30d);
  const rules = {
    activo: traducir('En marcha: 2 h o más en el mes, o 45 min o más en la semana.'),
    tibio: traducir('Tibio: entre 45 min y 2 h en el mes, y menos de 45 min esta semana.'),
    nuevo: mayWrite
      ? traducir(
          'Nuevo: lo creaste hace poco. Se ve dos semanas aunque todavía no tenga movimiento.',
        )
      : traducir('Nuevo: se creó hace poco. Se ve dos semanas aunque todavía no tenga movimiento.'),
    quieto: traducir('Quieto: menos de 45 min en el mes, aunque se lo nombre.'),
  };
  return [
    traducir('≈ {{m}} en los últimos 30 días · ≈ {{s}} esta semana', {
      m: duracionEnPalabras(dedicacion_30d),
      s: duracionEnPalabras(dedicacion_7d),
    }),
    rules[state],
    ...(sources ? [traducir('Sale de: {{d}}', { d: sources })] : []),
    ...(quiet === null
      ? []
      : [
          quiet === 0
            ? traducir('Último movimiento: hoy')
            : traducir('Último movimiento: hace {{n}} días', { n: quiet }),
        ]),
  ];
}

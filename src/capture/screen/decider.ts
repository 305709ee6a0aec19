import {
  CAMBIO_DE_PANTALLA,
  CELLS,
  type ChangeMap,
  COLUMNS,
  mapaDeCambios,
  mismoAspecto,
  ROWS,
  type ScreenSignature,
  unirCambios,
} from './signature';

/** What is remembered of a screen, or of a window of another shape. */
interface AspectGroup {
  aspecto: number;
  anterior: ScreenSignature | null;
  historia: ChangeMap[];
  /** What it looked like when it was analysed last. */
  referencia: ScreenSignature | null;
}

export interface ScreenDecision {
  analizar: boolean;
  motivo:
    | 'sin firma'
    | 'primera'
    | 'otra ventana'
    | 'se mueve casi todo'
    | 'cambió'
    | 'misma pantalla';
  /** The largest change, as a share of all cells, and the largest patch of it, in cells. */
  cambio?: number;
  mancha?: number;
}

type Signature = ScreenSignature | null | undefined;

/** Tells a new slide from a clock that goes on, so that only new screens are analysed. */
export function crearDecisorDePantalla() {
  const groups: AspectGroup[] = [];
  const find = (signature: ScreenSignature) =>
    groups.find((group) => mismoAspecto(group, signature));

  function findOrAdd(signature: ScreenSignature): AspectGroup {
    const known = find(signature);
    if (known) return known;
    const { aspecto } = signature;
    const added: AspectGroup = { aspecto, anterior: null, historia: [], referencia: null };
    groups.unshift(added);
    groups.splice(CAMBIO_DE_PANTALLA.pantallas);
    return added;
  }

  return {
    tomar(signature: Signature): void {
      if (!signature) return;
      const group = findOrAdd(signature);
      if (group.anterior) {
        const map = mapaDeCambios(group.anterior, signature);
        const isCalm = changedIn(map) / CELLS < CAMBIO_DE_PANTALLA.mapaCalmo;
        group.historia.push(isCalm ? map : new Uint8Array(CELLS));
        if (group.historia.length > CAMBIO_DE_PANTALLA.historia) group.historia.shift();
      }
      group.anterior = signature;
    },

    decidir(signatures: readonly Signature[]): ScreenDecision {
      const known = signatures.filter((signature) => signature !== null && signature !== undefined);
      if (known.length === 0 || known.length < signatures.length) {
        return { analizar: true, motivo: 'sin firma' };
      }
      let [cambio, mancha] = [0, 0];
      for (const signature of known) {
        const group = find(signature);
        if (!group?.referencia) {
          const isOther = groups.some(({ referencia }) => referencia);
          return { analizar: true, motivo: isOther ? 'otra ventana' : 'primera' };
        }
        const moving = unirCambios(group.historia);
        if (changedIn(moving) / CELLS > CAMBIO_DE_PANTALLA.todoSeMueve) {
          return { analizar: true, motivo: 'se mueve casi todo' };
        }
        const map = mapaDeCambios(group.referencia, signature).map((changed, cell) =>
          changed && !moving[cell] && !isAtTheEdge(cell) ? 1 : 0,
        );
        cambio = Math.max(cambio, changedIn(map) / CELLS);
        mancha = Math.max(mancha, manchaMayor(map));
      }
      const analizar = cambio >= CAMBIO_DE_PANTALLA.cambio || mancha >= CAMBIO_DE_PANTALLA.mancha;
      return { analizar, motivo: analizar ? 'cambió' : 'misma pantalla', cambio, mancha };
    },

    /** These are what the next ones are compared with. */
    analizada(signatures: readonly Signature[]): void {
      for (const signature of signatures) {
        if (signature) findOrAdd(signature).referencia = signature;
      }
    },
  };
}

const changedIn = (map: ChangeMap): number => map.reduce((sum, changed) => sum + changed, 0);

const columnOf = (cell: number) => cell % COLUMNS;
const rowOf = (cell: number) => Math.floor(cell / COLUMNS);

/** Bars and borders of the system, where clocks and badges are. */
const isAtTheEdge = (cell: number) =>
  columnOf(cell) === 0 ||
  columnOf(cell) === COLUMNS - 1 ||
  rowOf(cell) === 0 ||
  rowOf(cell) === ROWS - 1;

/** How many cells the largest patch has; those that touch at a corner belong together. */
export function manchaMayor(map: ChangeMap): number {
  const left = map.slice();
  let largest = 0;
  for (let first = 0; first < CELLS; first++) {
    if (!left[first]) continue;
    left[first] = 0;
    const patch = [first];
    // It grows while it is walked through.
    for (const cell of patch) {
      for (const near of around(cell)) {
        if (!left[near]) continue;
        left[near] = 0;
        patch.push(near);
      }
    }
    largest = Math.max(largest, patch.length);
  }
  return largest;
}

function around(cell: number): number[] {
  const column = columnOf(cell);
  const rows = [cell - COLUMNS, cell, cell + COLUMNS].filter((at) => at >= 0 && at < CELLS);
  return rows.flatMap((at) => [
    ...(column > 0 ? [at - 1] : []),
    at,
    ...(column < COLUMNS - 1 ? [at + 1] : []),
  ]);
}

/** What a screenshot looks like from afar: the mean brightness of each cell of a grid. */
export interface ScreenSignature {
  /** Height by width of the image. */
  aspecto: number;
  celdas: Float32Array;
}

/** One flag a cell, row by row: 1 where something changed. */
export type ChangeMap = Uint8Array;

export const COLUMNS = 64;
export const ROWS = 36;
export const CELLS = COLUMNS * ROWS;
/** Side of a cell in the image that a signature is taken from. */
export const CELL_PIXELS = 8;

/** When a screen has changed enough to be looked at again. Shares are of all cells. */
export const CAMBIO_DE_PANTALLA = {
  /** A cell has changed beyond this difference in brightness. */
  brillo: 12,
  /** Maps that are remembered of each screen. */
  historia: 18,
  /** Cells that changed in so many of them move all the time, like a clock or a video. */
  votos: 3,
  /** A map with more changes shows another slide, not movement, and enters the history empty. */
  mapaCalmo: 0.1,
  /** Beyond this share of moving cells nothing can be told from them. */
  todoSeMueve: 0.3,
  cambio: 0.03,
  /** Cells of one patch. */
  mancha: 20,
  /** Two images of one screen differ by no more. */
  aspecto: 0.02,
  pantallas: 3,
} as const;

type Shape = Pick<ScreenSignature, 'aspecto'>;
export const mismoAspecto = (a: Shape, b: Shape): boolean =>
  Math.abs(a.aspecto - b.aspecto) <= CAMBIO_DE_PANTALLA.aspecto;

export function mapaDeCambios(before: ScreenSignature, after: ScreenSignature): ChangeMap {
  return Uint8Array.from(before.celdas, (brightness, cell) =>
    Math.abs(brightness - (after.celdas[cell] ?? 0)) > CAMBIO_DE_PANTALLA.brillo ? 1 : 0,
  );
}

/** The cells that keep changing, and those around them. */
export function unirCambios(maps: readonly ChangeMap[]): ChangeMap {
  const moving = new Uint8Array(CELLS);
  for (let cell = 0; cell < CELLS; cell += 1) {
    const votes = maps.reduce((sum, map) => sum + (map[cell] ?? 0), 0);
    if (votes >= CAMBIO_DE_PANTALLA.votos) markAround(moving, cell);
  }
  return moving;
}

function markAround(map: ChangeMap, cell: number) {
  const column = cell % COLUMNS;
  const row = Math.floor(cell / COLUMNS);
  const first = Math.max(0, column - 1);
  const last = Math.min(COLUMNS - 1, column + 1);
  for (let near = Math.max(0, row - 1); near <= Math.min(ROWS - 1, row + 1); near += 1) {
    map.fill(1, near * COLUMNS + first, near * COLUMNS + last + 1);
  }
}

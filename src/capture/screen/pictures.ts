import { cargarImagenBase64, cargarImagenOVacio } from './images';
import { CELL_PIXELS, CELLS, COLUMNS, ROWS, type ScreenSignature } from './signature';

const WIDEST_FRAME = 1920;
const WIDEST_JOINED = 2304;
const GAP = 8;

/** A screenshot from afar, or null for an image that can't be read. */
export async function firmaDePantalla(shot: string): Promise<ScreenSignature | null> {
  const image = await cargarImagenOVacio(shot);
  if (!image?.width || !image.height) return null;
  const [width, height] = [COLUMNS * CELL_PIXELS, ROWS * CELL_PIXELS];
  const context = canvas(width, height, { willReadFrequently: true });
  context.drawImage(image, 0, 0, width, height);
  const { data } = context.getImageData(0, 0, width, height);
  const celdas = new Float32Array(CELLS);
  const colour = (at: number) => data[at] ?? 0;
  for (let pixel = 0; pixel < width * height; pixel++) {
    const at = pixel * 4;
    const luma = 0.299 * colour(at) + 0.587 * colour(at + 1) + 0.114 * colour(at + 2);
    const column = Math.floor((pixel % width) / CELL_PIXELS);
    const row = Math.floor(pixel / width / CELL_PIXELS);
    const cell = row * COLUMNS + column;
    celdas[cell] = (celdas[cell] ?? 0) + luma;
  }
  const aspecto = image.height / image.width;
  return { aspecto, celdas: celdas.map((sum) => sum / CELL_PIXELS ** 2) };
}

/** What a shared screen shows at this moment, as JPEG in base64. */
export function fotoDelVideo(video: HTMLVideoElement | null | undefined): string | null {
  if (!video?.videoWidth) return null;
  const scale = Math.min(1, WIDEST_FRAME / video.videoWidth);
  const width = Math.max(1, Math.round(video.videoWidth * scale));
  const height = Math.max(1, Math.round(video.videoHeight * scale));
  const context = canvas(width, height);
  context.drawImage(video, 0, 0, width, height);
  return asJpeg(context, 0.92);
}

/** One image of several, side by side. */
export async function componerCapturas(shots: readonly string[]): Promise<string | null> {
  const [only] = shots;
  if (only && shots.length === 1) return only;
  const loaded = await Promise.all(
    shots.map((shot) =>
      cargarImagenBase64(shot).then(
        (image) => ({ shot, image }),
        () => null,
      ),
    ),
  );
  const readable = loaded.filter((each) => each !== null);
  if (readable.length < 2) return readable[0]?.shot ?? null;

  const height = Math.max(...readable.map(({ image }) => image.height));
  const widths = readable.map(({ image }) => (image.width * height) / image.height);
  const total = widths.reduce((sum, width) => sum + width, GAP * (widths.length - 1));
  const scale = Math.min(1, WIDEST_JOINED / total);
  const context = canvas(Math.round(total * scale), Math.round(height * scale));
  context.fillStyle = '#000';
  context.fillRect(0, 0, context.canvas.width, context.canvas.height);
  let left = 0;
  for (const [index, { image }] of readable.entries()) {
    const width = (widths[index] ?? 0) * scale;
    context.drawImage(image, left, 0, width, height * scale);
    left += width + GAP * scale;
  }
  return asJpeg(context, 0.82);
}

function canvas(width: number, height: number, settings?: CanvasRenderingContext2DSettings) {
  const element = document.createElement('canvas');
  element.width = width;
  element.height = height;
  const context = element.getContext('2d', settings);
  if (!context) throw new Error('No hay dónde dibujar la captura.');
  context.imageSmoothingQuality = 'high';
  return context;
}

const asJpeg = ({ canvas }: CanvasRenderingContext2D, quality: number): string | null =>
  canvas.toDataURL('image/jpeg', quality).split(',')[1] || null;

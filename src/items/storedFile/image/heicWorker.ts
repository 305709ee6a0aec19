import libheif from 'libheif-js/libheif-wasm/libheif.js';
import program from 'libheif-js/libheif-wasm/libheif.wasm?url';

interface HeifImage {
  get_width(): number;
  get_height(): number;
  display(pixels: ImageData, done: (pixels: ImageData | null) => void): void;
  free(): void;
}
/** The package's types lack the decoder. */
type Library = { HeifDecoder: new () => { decode(file: ArrayBuffer): HeifImage[] } };

/** Answers a picture with a JPEG of it, and with null where it can't be read. */
self.addEventListener('message', async ({ data }: MessageEvent<ArrayBuffer>) => {
  const picture = await convert(data).catch((error) => {
    console.warn('[heic]', error);
    return null;
  });
  self.postMessage(picture);
});

async function convert(file: ArrayBuffer): Promise<Blob> {
  const wasmBinary = await (await fetch(program)).arrayBuffer();
  const library = (await libheif({ wasmBinary })) as unknown as Library;
  const [image] = new library.HeifDecoder().decode(file);
  if (!image) throw new Error('No picture in it');
  const [width, height] = [image.get_width(), image.get_height()];
  const pixels = new ImageData(width, height);
  await new Promise<void>((resolve, reject) =>
    image.display(pixels, (done) => (done ? resolve() : reject(new Error('Not readable')))),
  );
  image.free();
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')?.putImageData(pixels, 0, 0);
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 });
}

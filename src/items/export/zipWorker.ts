import { type Zippable, zipSync } from 'fflate';
import { ZIP_OPTIONS } from './ZipFolder';

self.addEventListener('message', ({ data }: MessageEvent<Zippable>) => {
  const archive = zipSync(data, ZIP_OPTIONS) as Uint8Array<ArrayBuffer>;
  self.postMessage(new Blob([archive], { type: 'application/zip' }));
});

import type { Say } from './steps';

/** Fetches a file of a model, and tells how far it is. */
export async function download(
  address: string,
  file: string,
  label: string,
  say: Say,
): Promise<Uint8Array> {
  say('load', `${label}: descargando ${file}…`);
  const response = await fetch(address);
  if (!response.ok || !response.body) throw new Error(`${file}: ${response.status}`);
  const size = Number(response.headers.get('content-length'));
  const pieces: Uint8Array[] = [];
  let [got, told] = [0, 0];
  const reader = response.body.getReader();
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    pieces.push(part.value);
    got += part.value.length;
    const percent = size ? Math.min(100, Math.round((100 * got) / size)) : 0;
    if (percent > told) say('load', `${label}: ${percent}% (${file})`);
    told = percent;
  }
  say('load', `${label}: listo`);
  const bytes = new Uint8Array(got);
  let at = 0;
  for (const piece of pieces) {
    bytes.set(piece, at);
    at += piece.length;
  }
  return bytes;
}

import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';

type Size = [width: number, height: number];

const KEY = 'qv_picture_sizes';
const KEPT = 300;

interface Known {
  /** By stored address, the last one seen at the end. */
  sizes: Map<string, Size>;
  /** A rule for each of them. */
  sheet: CSSStyleSheet;
}

let known: Known | null = null;

/**
 * Keeps a picture's room free until it is there, from the second time on: what stands below it would jump away
 * from whoever reads. For the element around a text; returns what ends it.
 */
export function keepPictureRoom(area: HTMLElement): () => void {
  known ??= readKnown();
  const { sizes, sheet } = known;
  const onLoad = ({ target: picture }: Event) => {
    const url =
      picture instanceof HTMLImageElement &&
      picture.closest<HTMLElement>('[data-url]')?.dataset.url;
    if (!url || picture.naturalHeight === 0) return;
    const size: Size = [picture.naturalWidth, picture.naturalHeight];
    if (`${sizes.get(url)}` === `${size}`) return;
    sizes.set(url, size);
    sheet.insertRule(roomOf(url, size));
    writeJson(KEY, Object.fromEntries([...sizes].slice(-KEPT)));
  };
  // It doesn't rise, but is heard on its way down.
  area.addEventListener('load', onLoad, true);
  return () => area.removeEventListener('load', onLoad, true);
}

function readKnown(): Known {
  const stored = readJson(KEY);
  const sizes = new Map(isRecord(stored) ? (Object.entries(stored) as [string, Size][]) : []);
  const sheet = new CSSStyleSheet();
  for (const [url, size] of sizes) sheet.insertRule(roomOf(url, size));
  document.adoptedStyleSheets.push(sheet);
  return { sizes, sheet };
}

/** One that somebody has resized has its width already. */
const roomOf = (url: string, [width, height]: Size) =>
  `.qv-text [data-url=${JSON.stringify(url)}] .bn-visual-media-wrapper {
    aspect-ratio: ${Number(width)} / ${Number(height)};
    &:not([data-preview-width] *) { width: ${Number(width)}px; max-width: 100%; }
  }`;

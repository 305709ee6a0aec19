import { useEffect, useState } from 'react';
import { type Named, needsImageConversion } from '../kinds';
import { pictureAsJpeg } from './pictureAsJpeg';

export interface DisplayableImage {
  url: string | null;
  loading: boolean;
  failed: boolean;
}

/** The address of a picture as a browser shows it, which for some kinds is a copy made here. */
export function useDisplayableImage(url: string | null, file: Named): DisplayableImage {
  const mustConvert = needsImageConversion(file);
  const [made, setMade] = useState<{ of: string; copy: string | null }>();
  useEffect(() => {
    if (!url || !mustConvert) return;
    let copy: string | null = null;
    let isGone = false;
    void convertImageForDisplay(url).then((converted) => {
      copy = converted;
      if (!isGone) setMade({ of: url, copy });
      else if (copy) URL.revokeObjectURL(copy);
    });
    return () => {
      isGone = true;
      if (copy) URL.revokeObjectURL(copy);
    };
  }, [url, mustConvert]);
  if (!url || !mustConvert) return { url, loading: false, failed: false };
  const copy = made?.of === url ? made.copy : undefined;
  return { url: copy ?? null, loading: copy === undefined, failed: copy === null };
}

/** Null where it can't be read. */
async function convertImageForDisplay(url: string): Promise<string | null> {
  try {
    const response = await fetch(url);
    if (!response.ok) return null;
    const picture = await pictureAsJpeg(await response.arrayBuffer());
    return picture && URL.createObjectURL(picture);
  } catch (error) {
    console.warn('[files] picture:', error);
    return null;
  }
}

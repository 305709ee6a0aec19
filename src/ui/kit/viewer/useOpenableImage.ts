import { useEffect, useState } from 'react';
import { direccionSegura } from '../../../platform/safeAddress';

/**
 * The address at which the image can be opened by itself. Browsers open no page from a "data:"
 * address, so that such an image is handed over as a file of its own.
 */
export function useOpenableImage(src: string): string | null {
  const [fromData, setFromData] = useState<string | null>(null);

  useEffect(() => {
    const file = pictureIn(src);
    if (!file) return;
    const address = URL.createObjectURL(file);
    setFromData(address);
    return () => {
      URL.revokeObjectURL(address);
      setFromData(null);
    };
  }, [src]);

  return fromData ?? direccionSegura(src);
}

/** Pictures only: what can hold a script would run it as this site. */
function pictureIn(src: string): Blob | null {
  const [, type, data] = /^data:(image\/(?:png|jpeg|webp|gif));base64,(.*)$/s.exec(src) ?? [];
  if (!type || !data) return null;
  try {
    const bytes = Uint8Array.from(atob(data), (character) => character.charCodeAt(0));
    return new Blob([bytes], { type });
  } catch {
    return null;
  }
}

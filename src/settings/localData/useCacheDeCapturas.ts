import { useCallback, useEffect, useState } from 'react';
import { MAX_CACHE_BYTES, usoDeCacheDeCapturas, vaciarCacheDeCapturas } from '../../capture/screen';

/** What the screenshots kept on this device take up. */
export function useCacheDeCapturas() {
  const [uso, setUso] = useState({ bytes: 0, count: 0, maxBytes: MAX_CACHE_BYTES });
  const medir = useCallback(async () => setUso(await usoDeCacheDeCapturas()), []);
  useEffect(() => void medir(), [medir]);
  return { uso, medir, vaciar: () => vaciarCacheDeCapturas().then(medir) };
}

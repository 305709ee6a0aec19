import { CacheDeCapturas } from './CacheDeCapturas';
import { DatosLocales } from './DatosLocales';
import { useCacheDeCapturas } from './useCacheDeCapturas';

/** What this browser keeps for the application. */
export function DatosDelDispositivo() {
  const { medir, ...capturas } = useCacheDeCapturas();
  return (
    <>
      <DatosLocales onLimpiado={medir} />
      <CacheDeCapturas {...capturas} />
    </>
  );
}

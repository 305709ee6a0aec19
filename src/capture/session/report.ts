import type { CaptureMeasurement } from '../audio';
import type { EstadoDeIdioma } from '../transcript/language';
import type { WindowStats } from '../transcript/windowWords';

declare global {
  interface Window {
    /** How the last recording of this page went, for whoever looks for a fault in its sound. */
    __qvAudio?: ReturnType<typeof audioReport>;
  }
}

export function reportAudio(...of: Parameters<typeof audioReport>): void {
  window.__qvAudio = audioReport(...of);
  console.info('[rec]', window.__qvAudio);
}

function audioReport(
  stats: WindowStats,
  { valor }: EstadoDeIdioma,
  cadena: CaptureMeasurement | null,
) {
  const { ventanas, subidas, mudas, sinVoz, segundos, segundosSubidos } = stats;
  return {
    ventanas,
    subidas,
    frenadas: mudas + sinVoz,
    porMudas: mudas,
    porFaltaDeVoz: sinVoz,
    segundosDeAudio: Math.round(segundos),
    segundosMandados: Math.round(segundosSubidos),
    idioma: valor,
    cadena,
  };
}

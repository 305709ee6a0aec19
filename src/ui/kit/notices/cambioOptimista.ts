import { traducir } from '../../../i18n';
import { mostrarError } from './avisos';

export interface CambioOptimista<Resultado> {
  /** Shows the change at once. */
  aplicar?: () => void;
  /** Saves it; to fail is to throw. */
  guardar: () => Promise<Resultado>;
  /** Shows again what was there before `aplicar`. */
  deshacer?: () => void;
  /** The sentence that names what failed, or makes it of the reason. */
  error?: string | ((error: unknown) => string) | undefined;
}

export type ResultadoDeCambio<Resultado> =
  { ok: true; resultado: Resultado } | { ok: false; error: unknown };

/**
 * Shows a change, saves it, and takes it back where that fails, with a word to the user: callers
 * need only go on where it is `ok`.
 */
export async function cambioOptimista<Resultado>({
  aplicar,
  guardar,
  deshacer,
  error: told = traducir('No se pudo guardar el cambio.'),
}: CambioOptimista<Resultado>): Promise<ResultadoDeCambio<Resultado>> {
  aplicar?.();
  try {
    return { ok: true, resultado: await guardar() };
  } catch (error) {
    console.error('[cambioOptimista]', error);
    try {
      deshacer?.();
    } catch (failure) {
      console.error('[cambioOptimista] deshacer', failure);
    }
    const sentence = typeof told === 'string' ? told : told(error);
    mostrarError(`${sentence} ${traducir('Volvió a su lugar.')}`);
    return { ok: false, error };
  }
}

import { ServerFunctionError } from '../../../backend/caller';
import { isWithoutAnswer } from '../../../backend/untilAnswered';
import { traducir } from '../../../i18n';
import { textoDeError } from '../../textoDeError';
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
    const isBack = traducir('Volvió a su lugar.');
    const sentences =
      typeof told === 'string' ? [told, refusalOf(error) || isBack] : [told(error), isBack];
    mostrarError(sentences.join(' '));
    return { ok: false, error };
  }
}

/** The server's own words say what can be done about it: that somebody has deleted the thing, or what is away. */
const refusalOf = (error: unknown) =>
  error instanceof ServerFunctionError &&
  error.status !== 500 &&
  !isWithoutAnswer(error) &&
  textoDeError(error, '');

import { traducir } from '../../i18n';
import { NOMBRES_DE_DIGEST } from '../../records/digest';

/** Those of which digests are mailed. */
export const PERIODOS = (['daily', 'weekly', 'biweekly'] as const).map((id) => ({
  id,
  label: traducir(NOMBRES_DE_DIGEST[id]),
}));

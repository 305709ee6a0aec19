import { traducir } from '../i18n';
import type { TipoDeItem } from './folder';

/** What the person hears before an item is deleted. */
export const afterRemoval = (type: TipoDeItem): string =>
  type === 'file' || type === 'artifact'
    ? traducir('Esta acción no se puede deshacer.')
    : traducir('Se moverá a la papelera. Podés restaurarlo después.');

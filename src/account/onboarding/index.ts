import { lazyDialog } from '../../ui/lazyWithReload';

export type { CierreDeAlta } from './AsistenteDeAlta';

/** Most people see the wizard once, if at all. */
export const AsistenteDeAlta = lazyDialog('AsistenteDeAlta', () => import('./AsistenteDeAlta'));

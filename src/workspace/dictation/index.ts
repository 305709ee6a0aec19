import { lazyDialog } from '../../ui/lazyWithReload';

export const BarraDeDictado = lazyDialog('BarraDeDictado', () => import('./BarraDeDictado'));

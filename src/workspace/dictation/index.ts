/*
 * Gives the dictation dialog as a lazy component, whose code is imported on demand.
 */
import { lazyDialog } from '../../ui/lazyWithReload';

export const DictadoDeLaBarra = lazyDialog('DictadoDeLaBarra', () => import('./DictadoDeLaBarra'));

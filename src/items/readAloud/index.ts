import { lazyExport } from '../../ui/lazyWithReload';

/** Comes when something is first read aloud. */
export const ReadAloudReader = lazyExport('ReadAloudReader', () => import('./ReadAloudReader'));

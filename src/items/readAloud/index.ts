import { lazyExport } from '../../ui/lazyWithReload';

export type { ReadAloudReaderProps } from './ReadAloudReader';

/** Comes when something is first read aloud. */
export const ReadAloudReader = lazyExport('ReadAloudReader', () => import('./ReadAloudReader'));

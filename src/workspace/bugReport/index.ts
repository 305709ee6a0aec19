import { lazyDialog } from '../../ui/lazyWithReload';

export const ReporteDeBug = lazyDialog('ReporteDeBug', () => import('./ReporteDeBug'));

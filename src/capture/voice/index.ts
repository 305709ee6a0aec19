import { lazyDialog } from '../../ui/lazyWithReload';

/** What other sections show of a person's voice. */
export { hayModeloDeHuella } from './embedding';
export { describirHuella } from './fingerprint';
export { useMiVoz } from './useMiVoz';

export const VoiceEnrollmentPortal = lazyDialog(
  'VoiceEnrollmentPortal',
  () => import('./VoiceEnrollmentPortal'),
);

import type { ComponentType } from 'react';
import { UpdateFailedScreen, UpdatingScreen } from '../../ui/LoadingScreens';
import { lazyExport } from '../../ui/lazyWithReload';

/** Signing in comes with the first load; every other page comes when it is first shown. */
export { LoginPage } from '../../account/LoginPage';

export const SignupPage = page('SignupPage', () => import('../../account/SignupPage'));
export const IPhoneLanding = page('IPhoneLanding', () => import('../../account/IPhoneLanding'));
export const ConfirmEmailPage = page(
  'ConfirmEmailPage',
  () => import('../../account/ConfirmEmailPage'),
);
export const AuthCallbackPage = page(
  'AuthCallbackPage',
  () => import('../../account/AuthCallbackPage'),
);
export const NotionCallbackPage = page(
  'NotionCallbackPage',
  () => import('../../account/NotionCallbackPage'),
);
export const OAuthConsentPage = page(
  'OAuthConsentPage',
  () => import('../../account/OAuthConsentPage'),
);
export const DeleteAccountPage = page('DeleteAccountPage', () => import('./DeleteAccountPage'));
export const ConsolePage = page('ConsolePage', () => import('../console/ConsolePage'));
export const DevicesPage = page('DevicesPage', () => import('../../devices'));
export const DigestMailPage = page('DigestMailPage', () => import('./DigestMailPage'));
export const PublicDocumentPage = page(
  'PublicDocumentPage',
  () => import('../../sharing/published/PublicDocumentPage'),
);
export const PublicArtifactPage = page(
  'PublicArtifactPage',
  () => import('../../sharing/published/PublicArtifactPage'),
);
export const ClipperPairPage = page('ClipperPairPage', () => import('../../clips'));
export const PrimerWorkspacePage = page(
  'PrimerWorkspacePage',
  () => import('../../account/PrimerWorkspacePage'),
);
export const VotePage = page('VotePage', () => import('./VotePage'));
export const Workspace = page('default', () => import('../../workspace/Workspace'));

function page<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  name: Name,
  load: () => Promise<Module>,
) {
  return lazyExport(name, load, { actualizando: UpdatingScreen, noSePudo: UpdateFailedScreen });
}

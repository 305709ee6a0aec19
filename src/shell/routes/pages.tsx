import { UpdateFailedScreen, UpdatingScreen } from '../../ui/LoadingScreens';
import { lazyWithReload } from '../../ui/lazyWithReload';

/** Signing in comes with the first load; every other page comes when it is first shown. */
export { LoginPage } from '../../account/LoginPage';

const wholePage = { actualizando: UpdatingScreen, noSePudo: UpdateFailedScreen };

export const SignupPage = lazyWithReload(
  async () => ({ default: (await import('../../account/SignupPage')).SignupPage }),
  wholePage,
);
export const IPhoneLanding = lazyWithReload(
  async () => ({ default: (await import('../../account/IPhoneLanding')).IPhoneLanding }),
  wholePage,
);
export const ConfirmEmailPage = lazyWithReload(
  async () => ({ default: (await import('../../account/ConfirmEmailPage')).ConfirmEmailPage }),
  wholePage,
);
export const AuthCallbackPage = lazyWithReload(
  async () => ({ default: (await import('../../account/AuthCallbackPage')).AuthCallbackPage }),
  wholePage,
);
export const NotionCallbackPage = lazyWithReload(
  async () => ({ default: (await import('../../account/NotionCallbackPage')).NotionCallbackPage }),
  wholePage,
);
export const PrimerWorkspacePage = lazyWithReload(
  async () => ({
    default: (await import('../../account/PrimerWorkspacePage')).PrimerWorkspacePage,
  }),
  wholePage,
);
export const Workspace = lazyWithReload(() => import('../../workspace/Workspace'), wholePage);

import { useSearchParams } from 'react-router';
import { useAuth } from '../../backend/session';
import { HAY_APPS } from '../../platform/deployment';
import { isIPhoneBrowser } from '../../platform/detect';
import { IPhoneLanding, SignupPage } from './pages';

/** In an iPhone's browser accounts are made in the app, except on the way to a consent page. */
export function SignupGate() {
  const { isAuthenticated } = useAuth();
  const [search] = useSearchParams();
  const forConsent = search.get('redirect_to')?.startsWith('/oauth/consent');
  const inApp = HAY_APPS && isIPhoneBrowser() && !isAuthenticated && !forConsent;
  return inApp ? <IPhoneLanding modo="signup" /> : <SignupPage />;
}

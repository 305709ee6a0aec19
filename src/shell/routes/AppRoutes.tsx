import { Suspense, useEffect } from 'react';
import { Outlet, Route, Routes } from 'react-router';
import { hideSplash } from '../../platform/splash';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { EnsayoDeAltaPage } from './EnsayoDeAltaPage';
import {
  AuthCallbackPage,
  ClipperPairPage,
  ConfirmEmailPage,
  ConsolePage,
  DeleteAccountPage,
  DevicesPage,
  DigestMailPage,
  LoginPage,
  NotionCallbackPage,
  OAuthConsentPage,
  PublicArtifactPage,
  PublicDocumentPage,
  VotePage,
} from './pages';
import { RequireAuth } from './RequireAuth';
import { RutaDelWorkspace } from './RutaDelWorkspace';
import { StartRedirect, WorkstreamsRedirect } from './redirects';
import { SignupGate } from './SignupGate';
import { TermsNotPublishedPage } from './TermsNotPublishedPage';

/** What the page shows for its address, on every device. */
export function AppRoutes() {
  useEffect(() => void hideSplash(), []);

  return (
    <Suspense fallback={<LoadingScreen />}>
      <Routes>
        <Route path="/login" element={<LoginPage />} />
        <Route path="/signup" element={<SignupGate />} />
        <Route path="/confirm-email" element={<ConfirmEmailPage />} />
        <Route path="/auth/callback" element={<AuthCallbackPage />} />
        <Route path="/notion-callback" element={<NotionCallbackPage />} />
        <Route path="/eliminar-cuenta" element={<DeleteAccountPage />} />
        <Route path="/baja" element={<DigestMailPage />} />
        <Route path="/voto" element={<VotePage />} />
        <Route path="/share/:slug" element={<PublicDocumentPage />} />
        <Route path="/a/:slug" element={<PublicArtifactPage />} />
        <Route path="/terms" element={<TermsNotPublishedPage />} />
        <Route path="/privacy" element={<TermsNotPublishedPage />} />
        <Route path="/workstreams" element={<WorkstreamsRedirect />} />
        <Route path="/proyectos" element={<WorkstreamsRedirect />} />
        <Route
          element={
            <RequireAuth>
              <Outlet />
            </RequireAuth>
          }
        >
          <Route path="/oauth/consent" element={<OAuthConsentPage />} />
          <Route path="/clipper/pair" element={<ClipperPairPage />} />
          <Route path="/devices" element={<DevicesPage />} />
          <Route path="/monitor" element={<ConsolePage />} />
          <Route path="/analytics" element={<ConsolePage />} />
          <Route path="/probar-alta" element={<EnsayoDeAltaPage />} />
          <Route path="/workspace/*" element={<RutaDelWorkspace />} />
        </Route>
        <Route path="*" element={<StartRedirect />} />
      </Routes>
    </Suspense>
  );
}

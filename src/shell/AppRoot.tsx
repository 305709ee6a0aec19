import { type ReactNode, useEffect } from 'react';
import { BrowserRouter, useLocation } from 'react-router';
import { BloqueoDelTelefono } from '../account/lock';
import { PuertaDeTerminos } from '../account/PuertaDeTerminos';
import { SesionDesdeElNavegador } from '../account/SesionDesdeElNavegador';
import { FlagsProvider } from '../backend/flags';
import { AnybodysSession, AuthProvider } from '../backend/session';
import { WorkspaceProvider } from '../backend/workspace';
import { RecordingSessionProvider } from '../capture/mirror';
import { traducir } from '../i18n';
import { IS_NATIVE } from '../platform/detect';
import { PARA_CUALQUIERA } from '../platform/publicPaths';
import { CmdHeldProvider } from '../ui/CmdHeld';
import { installDragMarkers } from '../ui/drag/markers';
import { ErrorBoundary } from '../ui/ErrorBoundary';
import { OfflineBanner } from '../ui/OfflineBanner';
import { ThemeProvider } from '../ui/theme';
import { AnalyticsRouteTracker } from './analytics/AnalyticsRouteTracker';
import { ConsentBanner } from './analytics/ConsentBanner';
import { DiagnosticsContextSync } from './DiagnosticsContextSync';
import { AppRoutes } from './routes/AppRoutes';
import { UserQueryCache } from './UserQueryCache';
import { VersionCheckProvider } from './version/VersionCheckProvider';

export function AppRoot() {
  useEffect(() => installDragMarkers(), []);
  return (
    <ErrorBoundary label={traducir('la aplicación')}>
      <FlagsProvider>
        <ThemeProvider>
          <OfflineBanner />
          <BrowserRouter>
            <Session>
              <UserQueryCache>
                <CmdHeldProvider>
                  <WorkspaceProvider>
                    <DiagnosticsContextSync />
                    <SesionDesdeElNavegador />
                    <RecordingSessionProvider>
                      <VersionCheckProvider>
                        <AppRoutes />
                      </VersionCheckProvider>
                    </RecordingSessionProvider>
                    {!IS_NATIVE && <AnalyticsRouteTracker />}
                    {!IS_NATIVE && <ConsentBanner />}
                    <PuertaDeTerminos />
                    <BloqueoDelTelefono />
                  </WorkspaceProvider>
                </CmdHeldProvider>
              </UserQueryCache>
            </Session>
          </BrowserRouter>
        </ThemeProvider>
      </FlagsProvider>
    </ErrorBoundary>
  );
}

/** What is published asks for nothing that belongs to whoever reads it. */
function Session({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  const isForAnybody = PARA_CUALQUIERA.some((prefix) => pathname.startsWith(prefix));
  const Provider = isForAnybody ? AnybodysSession : AuthProvider;
  return <Provider>{children}</Provider>;
}

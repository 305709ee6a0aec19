import { useEffect } from 'react';
import { BrowserRouter } from 'react-router';
import { BloqueoDelTelefono } from '../account/lock';
import { PuertaDeTerminos } from '../account/PuertaDeTerminos';
import { SesionDesdeElNavegador } from '../account/SesionDesdeElNavegador';
import { FlagsProvider } from '../backend/flags';
import { AuthProvider } from '../backend/session';
import { WorkspaceProvider } from '../backend/workspace';
import { RecordingSessionProvider } from '../capture/mirror';
import { traducir } from '../i18n';
import { IS_NATIVE } from '../platform/detect';
import { CmdHeldProvider } from '../ui/CmdHeld';
import { installDragMarkers } from '../ui/drag';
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
            <AuthProvider>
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
            </AuthProvider>
          </BrowserRouter>
        </ThemeProvider>
      </FlagsProvider>
    </ErrorBoundary>
  );
}

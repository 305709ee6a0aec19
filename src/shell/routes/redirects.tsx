import { Navigate, useLocation } from 'react-router';
import { isFirstVisit } from '../../backend/acquisition';
import { useAuth } from '../../backend/session';
import { isDesktopApp } from '../../platform/detect';
import { LoadingScreen } from '../../ui/LoadingScreens';

/** "/" and every address that isn't one of the application's. */
export function StartRedirect() {
  const { isAuthenticated, loading } = useAuth();
  const { pathname } = useLocation();
  if (loading) return <LoadingScreen />;
  if (isAuthenticated) return <Navigate to="/workspace" replace />;
  const newInDesktopApp = pathname === '/' && isDesktopApp() && isFirstVisit();
  return <Navigate to={newInDesktopApp ? '/signup' : '/login'} replace />;
}

/** Addresses from before workstreams became a section of the workspace. */
export function WorkstreamsRedirect() {
  const workstream = new URLSearchParams(useLocation().search).get('p');
  const chosen = workstream ? `&workstream=${encodeURIComponent(workstream)}` : '';
  return <Navigate to={`/workspace?tab=workstreams${chosen}`} replace />;
}

import type { ReactNode } from 'react';
import { Navigate, useLocation } from 'react-router';
import { useAuth } from '../../backend/session';
import { AuthLoadingScreen } from '../../ui/LoadingScreens';

/** What is inside needs a session; signing in leads back to the address that was asked for. */
export function RequireAuth({ children }: { children: ReactNode }) {
  const { isAuthenticated, loading } = useAuth();
  const { pathname, search } = useLocation();
  if (loading) return <AuthLoadingScreen />;
  if (isAuthenticated) return children;
  return <Navigate to={`/login?redirect_to=${encodeURIComponent(pathname + search)}`} replace />;
}

import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { detectInAppBrowser } from '../../backend/acquisition';
import { loadAnalyticsTag, setAnalyticsContext, trackPageView } from '../../backend/analytics';
import { platformName } from '../../platform/platformName';

/** Counts every screen that is opened; a change of the query alone is the same screen. */
export function AnalyticsRouteTracker() {
  const { pathname } = useLocation();

  useEffect(() => {
    loadAnalyticsTag();
    setAnalyticsContext({
      plataforma: platformName(),
      navegador: detectInAppBrowser(navigator.userAgent),
    });
    trackPageView(pathname);
  }, [pathname]);

  return null;
}

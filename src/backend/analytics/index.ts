export {
  analyticsAllowed,
  type ConsentDecision,
  consentBannerNeeded,
  measuresHere,
  readConsent,
} from './consent';
export {
  decideConsent,
  type FunnelEvent,
  loadAnalyticsTag,
  setAnalyticsContext,
  setAnalyticsUser,
  trackFeature,
  trackFunnelEvent,
  trackLogin,
  trackPageView,
} from './events';
export { normaliseScreenPath } from './screenAddress';

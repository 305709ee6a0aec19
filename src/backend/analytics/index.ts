export {
  analyticsAllowed,
  type ConsentDecision,
  canSendAnalytics,
  consentBannerNeeded,
  readConsent,
  writeConsent,
} from './consent';
export {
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
export { purgeAnalyticsCookies } from './tag';

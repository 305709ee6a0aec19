import { type ConsentDecision, writeConsent } from './consent';
import { cleanPageLocation, normaliseScreenPath } from './screenAddress';
import { configureTag, purgeAnalyticsCookies, sendEvent, setForAllEvents, startTag } from './tag';

type Fields = Record<string, unknown>;

const FUNNEL_EVENTS = [
  'signup_view',
  'signup_start',
  'signup_submit',
  'signup_error',
  'email_confirmed',
  'app_download',
  'store_click',
  'oauth_consent_view',
  'oauth_approved',
  'oauth_denied',
  'onboarding_done',
  'abrir_afuera',
] as const;

export type FunnelEvent = (typeof FUNNEL_EVENTS)[number];

const currentScreen = () => normaliseScreenPath(location.pathname);

export function loadAnalyticsTag(): void {
  try {
    if (startTag())
      document.addEventListener('click', trackClick, { capture: true, passive: true });
  } catch {
    // Without the tag every event is skipped.
  }
}

/** Keeps the person's answer and starts or stops measuring in this page. */
export function decideConsent(decision: ConsentDecision): void {
  writeConsent(decision);
  if (decision === 'granted') loadAnalyticsTag();
  else purgeAnalyticsCookies();
}

function trackClick({ target }: MouseEvent): void {
  const marked = target instanceof Element ? target.closest('[data-track]') : null;
  const feature = marked?.getAttribute('data-track');
  if (!marked || !feature) return;
  trackFeature(feature, {
    action: marked.getAttribute('data-track-action') ?? 'click',
    screen: currentScreen(),
  });
}

export function trackPageView(path: string): void {
  sendEvent('page_view', {
    page_path: normaliseScreenPath(path),
    page_title: document.title,
    page_location: cleanPageLocation(path),
  });
}

export function trackFeature(name: string, fields: Fields = {}): void {
  sendEvent('feature_use', { feature: name, ...fields });
}

export function trackFunnelEvent(name: FunnelEvent, fields: Fields = {}): void {
  if (!FUNNEL_EVENTS.includes(name)) return;
  sendEvent(name, { ...fields, screen: currentScreen() });
}

export function trackLogin(method: string): void {
  sendEvent('login', { method });
}

export function setAnalyticsUser(userId: string | null): void {
  configureTag(userId ? { user_id: userId } : {});
}

export function setAnalyticsContext(context: {
  plataforma?: string | null;
  navegador?: string | null;
}): void {
  const fields: Fields = {};
  if (context.plataforma) fields.plataforma = context.plataforma;
  if (context.navegador) fields.navegador_embebido = context.navegador;
  if (Object.keys(fields).length > 0) setForAllEvents(fields);
}

import { belongsToDomain, pageCookies, writeCookie } from '../../platform/cookies';
import {
  ANALYTICS_LOADER_URL,
  ANALYTICS_MEASUREMENT_ID,
  PRODUCT_WEB_DOMAINS,
} from '../../platform/deployment';
import { canSendAnalytics } from './consent';
import { cleanPageLocation, cleanReferrer } from './screenAddress';

type Fields = Record<string, unknown>;
type Command = (...command: unknown[]) => void;

/** The measuring service's own globals. */
type TagWindow = Window & { dataLayer?: unknown[]; gtag?: Command } & Record<string, unknown>;

const tagWindow = () => window as unknown as TagWindow;
const OPT_OUT_FLAG = `ga-disable-${ANALYTICS_MEASUREMENT_ID}`;

let loaded = false;

/**
 * The tag adds the page's full address and referrer to whatever does not bring its own, and
 * addresses of ours carry confirmation tokens: everything that is sent passes through here.
 */
function withCleanAddress(fields: Fields): Fields {
  const referrer = cleanReferrer();
  return {
    page_location: cleanPageLocation(),
    ...(referrer && { page_referrer: referrer }),
    ...fields,
  };
}

/** Runs a command of the tag when measuring is allowed; measuring never disturbs what it measures. */
function whenAllowed(run: (gtag: Command) => void): void {
  try {
    const { gtag } = tagWindow();
    if (gtag && canSendAnalytics()) run(gtag);
  } catch {
    // A skipped event is the only consequence.
  }
}

export function sendEvent(name: string, fields: Fields): void {
  whenAllowed((gtag) => gtag('event', name, withCleanAddress(fields)));
}

export function configureTag(fields: Fields): void {
  whenAllowed((gtag) =>
    gtag(
      'config',
      ANALYTICS_MEASUREMENT_ID,
      withCleanAddress({ ...fields, send_page_view: false }),
    ),
  );
}

export function setForAllEvents(fields: Fields): void {
  whenAllowed((gtag) => {
    gtag('set', fields);
    gtag('set', 'user_properties', fields);
  });
}

/** Answers whether this call loaded the tag (it is loaded once a page). */
export function startTag(): boolean {
  if (!canSendAnalytics() || !ANALYTICS_LOADER_URL) return false;
  const page = tagWindow();
  page[OPT_OUT_FLAG] = false;
  if (loaded) return false;
  loaded = true;

  page.dataLayer ??= [];
  const queue = page.dataLayer;
  page.gtag ??= function gtag() {
    // biome-ignore lint/complexity/noArguments: the tag tells commands from other entries by this very type
    queue.push(arguments);
  };
  page.gtag('js', new Date());
  configureTag({
    ...visitorFromOtherSite(),
    linker: { domains: PRODUCT_WEB_DOMAINS, accept_incoming: true },
    ...(cameFromOwnSite() && { ignore_referrer: true }),
    allow_google_signals: false,
    allow_ad_personalization_signals: false,
  });

  const script = document.createElement('script');
  script.async = true;
  script.src = `${ANALYTICS_LOADER_URL}?id=${ANALYTICS_MEASUREMENT_ID}`;
  document.head.append(script);
  return true;
}

function visitorFromOtherSite(): Fields {
  const id = new URLSearchParams(location.search).get('qv_cid') ?? '';
  return /^\d{1,12}\.\d{1,12}$/.test(id) ? { client_id: id } : {};
}

function cameFromOwnSite(): boolean {
  if (!URL.canParse(document.referrer)) return false;
  const { hostname } = new URL(document.referrer);
  return PRODUCT_WEB_DOMAINS.some((domain) => belongsToDomain(hostname, domain));
}

/** Stops the loaded tag and expires its cookies, on this host and on the parent domain. */
export function purgeAnalyticsCookies(): void {
  tagWindow()[OPT_OUT_FLAG] = true;
  const labels = location.hostname.split('.');
  const domains = ['', `; domain=${location.hostname}`];
  if (labels.length > 2) domains.push(`; domain=.${labels.slice(-2).join('.')}`);
  for (const piece of pageCookies().split(/;\s*/)) {
    const name = piece.split('=')[0] ?? '';
    if (name !== '_ga' && !name.startsWith('_ga_')) continue;
    for (const domain of domains) writeCookie(`${name}=; path=/; max-age=0${domain}`);
  }
}

const UUID_SEGMENT = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i;

const CAMPAIGN_PARAMS = [
  'utm_source',
  'utm_medium',
  'utm_campaign',
  'utm_content',
  'utm_term',
  'utm_id',
  'gclid',
  'gbraid',
  'wbraid',
  'fbclid',
];

export function withoutRecordIds(path: string): string {
  return path
    .split('/')
    .map((segment) => (UUID_SEGMENT.test(segment) ? ':id' : segment))
    .join('/');
}

export function normaliseScreenPath(path: string): string {
  if (!path) return '/';
  if (path.startsWith('/share/')) return '/share/:slug';
  return withoutRecordIds(path);
}

/** The address as the measuring service may know it: of the query, only the campaign. */
export function cleanPageLocation(path = location.pathname): string {
  const given = new URLSearchParams(location.search);
  const campaign = new URLSearchParams();
  for (const name of CAMPAIGN_PARAMS) {
    const value = given.get(name);
    if (value) campaign.set(name, value);
  }
  const query = campaign.toString();
  return location.origin + normaliseScreenPath(path) + (query && `?${query}`);
}

/** The previous page without its query: a reload of our own pages would hand on their tokens. */
export function cleanReferrer(referrer = document.referrer): string {
  if (!URL.canParse(referrer)) return '';
  const url = new URL(referrer);
  return url.origin + normaliseScreenPath(url.pathname);
}

import { belongsToDomain } from '../../platform/cookies';
import { EXCLUDED_REFERRER_HOSTS } from '../../platform/deployment';
import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import { withoutRecordIds } from '../analytics/screenAddress';

const STORAGE_KEY = 'qv_origen_v1';

const ATTRIBUTION_PARAMS = [
  'utm_source',
  'utm_medium',
  'utm_campaign',
  'utm_content',
  'utm_term',
  'fbclid',
  'gclid',
  'oppref',
] as const;

/** Where a visitor first came from. */
export type AcquisitionRecord = Partial<Record<(typeof ATTRIBUTION_PARAMS)[number], string>> & {
  referrer?: string;
  landing: string;
  primer_toque_at: string;
};

export function captureFirstTouch(
  address: string,
  referrer: string,
  now = new Date(),
): AcquisitionRecord | null {
  if (!URL.canParse(address)) return null;
  const { searchParams: query, pathname } = new URL(address);

  const attribution: Partial<AcquisitionRecord> = {};
  for (const name of ATTRIBUTION_PARAMS) {
    const value = query.get(name)?.trim();
    if (value) attribution[name] = value.slice(0, name === 'oppref' ? 500 : 300);
  }
  const host = referrerHost(referrer) ?? referrerHost(hostFromRefParam(query.get('qv_ref')));
  return {
    ...attribution,
    ...(host && { referrer: host }),
    landing:
      landingFromParam(query.get('qv_landing')) ?? withoutRecordIds(pathname || '/').slice(0, 200),
    primer_toque_at: now.toISOString(),
  };
}

function referrerHost(address: string | null): string | null {
  if (!address || !URL.canParse(address)) return null;
  const host = new URL(address).hostname.toLowerCase();
  if (!host || EXCLUDED_REFERRER_HOSTS.some((excluded) => belongsToDomain(host, excluded))) {
    return null;
  }
  return host;
}

/** The product's other sites hand on the visitor's real referrer as a plain host name. */
function hostFromRefParam(value: string | null): string | null {
  const host = value?.trim().toLowerCase() ?? '';
  return host.length <= 253 && /^[a-z0-9-]+(\.[a-z0-9-]+)+$/.test(host) ? `https://${host}/` : null;
}

function landingFromParam(value: string | null): string | null {
  const path = value?.trim().toLowerCase() ?? '';
  return /^\/[a-z0-9/_-]{0,120}$/.test(path) ? path : null;
}

const hasCampaign = (record: AcquisitionRecord) => ATTRIBUTION_PARAMS.some((name) => record[name]);
const hasSource = (record: AcquisitionRecord) => hasCampaign(record) || Boolean(record.referrer);

/** The first touch that carries a source stays; only a campaign beats a bare referrer. */
export function mergeFirstTouch(
  stored: AcquisitionRecord | null,
  fresh: AcquisitionRecord | null,
): AcquisitionRecord | null {
  if (!fresh || !stored) return fresh ?? stored;
  const better =
    (!hasCampaign(stored) && hasCampaign(fresh)) || (!hasSource(stored) && hasSource(fresh));
  return better ? fresh : stored;
}

export function readFirstTouch(): AcquisitionRecord | null {
  const stored = readJson(STORAGE_KEY);
  return isRecord(stored) ? (stored as AcquisitionRecord) : null;
}

export function recordFirstTouch(): void {
  const record = mergeFirstTouch(
    readFirstTouch(),
    captureFirstTouch(location.href, document.referrer),
  );
  if (record) writeJson(STORAGE_KEY, record);
}

/** The visitor's source in one word, for campaign links. */
export function sourceLabel(record = readFirstTouch()): string {
  if (!record) return 'web';
  const campaign = [record.utm_source, record.utm_campaign].filter(Boolean).join('-');
  if (campaign) return campaign;
  if (record.fbclid) return 'meta';
  if (record.gclid) return 'google_ads';
  if (record.oppref) return 'chatgpt';
  return record.referrer ? `ref-${record.referrer}` : 'web';
}

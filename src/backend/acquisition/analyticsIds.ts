import { readCookie } from '../../platform/cookies';
import { ANALYTICS_MEASUREMENT_ID } from '../../platform/deployment';

export interface AnalyticsIds {
  ga_client_id?: string;
  ga_session_id?: string;
  fbp?: string;
}

/** The ids under which the measuring services already know this browser. */
export function analyticsIdsFromCookies(
  cookies: string,
  measurementId = ANALYTICS_MEASUREMENT_ID,
): AnalyticsIds {
  const ids: AnalyticsIds = {};

  const client = /^GA\d\.\d\.(\d+\.\d+)$/.exec(readCookie(cookies, '_ga') ?? '');
  if (client?.[1]) ids.ga_client_id = client[1];

  const session = readCookie(cookies, `_ga_${measurementId.replace(/^G-/, '')}`) ?? '';
  const number = /^(?:GS1\.[^.]*\.(\d+)|GS2\.[^.]*\.s(\d+))/.exec(session);
  const sessionId = number?.[1] ?? number?.[2];
  if (sessionId) ids.ga_session_id = sessionId;

  const fbp = readCookie(cookies, '_fbp') ?? '';
  if (/^fb\.\d\.\d+\.\d+$/.test(fbp)) ids.fbp = fbp;
  return ids;
}

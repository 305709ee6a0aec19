import { messageOf } from '../../../platform/messageOf';
import { breadcrumbs, type NetworkEntry } from '../breadcrumbs';
import { redactAndCut, redactSecrets } from '../redact';

const SLOW_MS = 4000;

/** Keeps the requests that failed or were slow. The caller sees exactly what it would have seen. */
export function instrumentFetch(): void {
  if (typeof window.fetch !== 'function') return;
  const send = window.fetch;

  window.fetch = async (input, init) => {
    const start = performance.now();
    const record = (outcome: Pick<NetworkEntry, 'status' | 'slow' | 'error'>, ms: number) => {
      try {
        const { status, ...rest } = outcome;
        breadcrumbs.network.push({
          t: Date.now(),
          ...describeCall(input, init),
          status,
          ms,
          ...rest,
        });
      } catch {
        // An entry less.
      }
    };

    try {
      const response = await send.call(window, input, init);
      const ms = Math.round(performance.now() - start);
      const slow = ms > SLOW_MS;
      if (!response.ok || slow) record({ status: response.status, slow: response.ok && slow }, ms);
      return response;
    } catch (error) {
      const text = messageOf(error) || error;
      record({ status: 0, error: redactAndCut(text, 300) }, Math.round(performance.now() - start));
      throw error;
    }
  };
}

function describeCall(input: RequestInfo | URL, init?: RequestInit) {
  const request = input instanceof Request ? input : null;
  const method = init?.method ?? request?.method ?? 'GET';
  return { method: method.toUpperCase(), url: describeRequestUrl(request?.url ?? String(input)) };
}

/** Host, path and the names of the parameters. Their values never stay. */
export function describeRequestUrl(address: string): string {
  if (!URL.canParse(address, location.origin)) return redactAndCut(address, 300);
  const url = new URL(address, location.origin);
  const names = [...url.searchParams.keys()].join('&');
  return redactSecrets(url.host + url.pathname + (names && `?${names}`));
}

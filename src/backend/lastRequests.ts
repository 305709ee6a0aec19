/** Browsers still send some 64,000 bytes for pages that are gone. So many are for last words… */
const MOST = 60_000;
/** …and so many for the small changes that may be under way at any time. */
const MOST_ON_THE_WAY = 5_000;

let left = 0;

/** What is sent inside arrives also where the page is closed right after, unless it is too large. */
export function outliveThePage(send: () => void): void {
  left = MOST;
  try {
    send();
  } finally {
    left = 0;
  }
}

/** For a request: whether the browser is to see to it by itself. */
export function isKeptAlive(body: string): boolean {
  if (left === 0) return false;
  const { size } = new Blob([body]);
  if (size > left) return false;
  left -= size;
  return true;
}

let free = MOST_ON_THE_WAY;

/** Sends a small change so that it arrives even where the page is closed or loaded again right after. */
export async function sendLasting<Reply>(
  request: RequestInit,
  send: (request: RequestInit) => Promise<Reply>,
): Promise<Reply> {
  const { method, body, keepalive } = request;
  const size = typeof body === 'string' ? new Blob([body]).size : 0;
  if (method === 'GET' || keepalive || size > free) return send(request);
  free -= size;
  try {
    return await send({ ...request, keepalive: true });
  } finally {
    free += size;
  }
}

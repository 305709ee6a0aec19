/** Browsers refuse a request that is to outlive its page where more than 64 KiB of them are under way… */
const MOST = 64_000;
/** …so that what is sent at any other time leaves room for the last words of a page. */
const MOST_BEFORE_THE_END = 5_000;

let onTheWay = 0;
let isEnding = false;

/** What is sent inside may take all the room that there is: the page may be closed right after. */
export function outliveThePage(send: () => void): void {
  isEnding = true;
  try {
    send();
  } finally {
    isEnding = false;
  }
}

/** Sends a change so that it arrives even where the page is closed or loaded again right after, if it is small enough. */
export async function sendLasting<Reply>(
  request: RequestInit,
  send: (request: RequestInit) => Promise<Reply>,
): Promise<Reply> {
  const { method, body } = request;
  const most = isEnding ? MOST : MOST_BEFORE_THE_END;
  const text = typeof body === 'string' ? body : '';
  // A sign takes a byte at least: what is longer than that needn't be counted.
  const size = text.length > most ? text.length : new Blob([text]).size;
  if (method === 'GET' || onTheWay + size > most) return send(request);
  onTheWay += size;
  try {
    return await send({ ...request, keepalive: true });
  } finally {
    onTheWay -= size;
  }
}

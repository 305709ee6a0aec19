/** So many bytes browsers still send for pages that are gone. */
const MOST = 60_000;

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

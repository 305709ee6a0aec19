import { copyText } from './copyText';

/*
 * Safari opens no window, and takes nothing for the clipboard, once a press has waited for the server. So
 * both are asked for during the press, and get what they are for when it is known.
 */

/** Opens an address that is still being asked for; nothing where there turns out to be none. */
export async function openWhenKnown(address: Promise<string | null>): Promise<void> {
  // Elsewhere a file that is downloaded would leave the empty window behind.
  const page = /^Apple/.test(navigator.vendor) ? window.open('', '_blank') : null;
  if (page) page.opener = null;
  const known = await address.catch((error) => {
    page?.close();
    throw error;
  });
  if (!known) page?.close();
  else if (page) page.location.replace(known);
  else window.open(known, '_blank', 'noopener');
}

/** Fails where the browser doesn't allow it. */
export async function copyWhenKnown(text: Promise<string>): Promise<void> {
  const asked = text.then((known) => new Blob([known], { type: 'text/plain' }));
  // Older browsers take no promise, but wait.
  const item = attempt(() => new ClipboardItem({ 'text/plain': asked }));
  if (item) await navigator.clipboard.write([item]);
  else await copyText(await text);
}

function attempt<Result>(make: () => Result): Result | null {
  try {
    return make();
  } catch {
    return null;
  }
}

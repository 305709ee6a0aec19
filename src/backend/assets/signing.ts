import { messageOf } from '../../platform/messageOf';
import { authFetch, functionRequest, ServerFunctionError } from '../caller';
import { storedAccessToken } from '../tokens';
import { readUntilAnswered } from '../untilAnswered';
import { isAssetAddress, workspaceOfAsset } from './address';

/** A token, or what gives one, perhaps later. */
export type TokenSource =
  | string
  | null
  | undefined
  | (() => string | null | undefined | Promise<string | null | undefined>);

/** Stored addresses and the signed ones that open them for a while. */
type Signed = Record<string, string>;

/** A signed address is handed out only while there is time left to open it. */
const MARGIN = 5 * 60_000;

const cache = new Map<string, { firmada: string; venceEn: number }>();
const inFlight = new Map<string, Promise<string>>();

/** Addresses of one workspace that were asked for in one go, and are signed together. */
let openBatch: { workspaceId: string; urls: Set<string>; signed: Promise<Signed> } | null = null;

/** At once: the address to show, or null for one that has to be signed first. */
export function cachedSignedUrl(url: string): string | null {
  if (!isAssetAddress(url)) return url;
  const known = cache.get(url);
  return known && known.venceEn - MARGIN > Date.now() ? known.firmada : null;
}

/** The address that opens a stored file, or the given one where it can't be signed. Never fails. */
export async function signAssetUrl(
  url: string,
  workspaceId?: string | null,
  token?: TokenSource,
): Promise<string> {
  const known = cachedSignedUrl(url);
  if (known) return known;
  const workspace = workspaceOfAsset(url) || workspaceId;
  const source = token || storedAccessToken();
  if (!url || !workspace || !source) return url;

  const pending = inFlight.get(url);
  if (pending) return pending;
  const signing = signInBatch(url, workspace, source).finally(() => inFlight.delete(url));
  inFlight.set(url, signing);
  return signing;
}

async function signInBatch(url: string, workspaceId: string, token: TokenSource): Promise<string> {
  if (openBatch?.workspaceId !== workspaceId) openBatch = newBatch(workspaceId, token);
  openBatch.urls.add(url);
  const signed = await openBatch.signed;
  return signed[url] ?? url;
}

function newBatch(workspaceId: string, token: TokenSource) {
  const urls = new Set<string>();
  const signed = Promise.resolve().then(async () => {
    if (openBatch === batch) openBatch = null;
    try {
      return await readUntilAnswered(() => signAssetUrls(workspaceId, [...urls], token));
    } catch (error) {
      console.warn('[assetUrls] no se pudieron firmar:', messageOf(error));
      return {};
    }
  });
  const batch = { workspaceId, urls, signed };
  return batch;
}

export async function signAssetUrls(
  workspaceId: string,
  urls: readonly string[],
  token: TokenSource,
): Promise<Signed> {
  const bearer = typeof token === 'function' ? await token() : token;
  if (!bearer) throw new Error('sin sesión');
  const [address, request] = functionRequest(
    'sign-assets',
    { workspace_id: workspaceId, urls },
    'POST',
  );
  const response = await authFetch(address, bearer, request);
  if (!response.ok) {
    throw new ServerFunctionError(`sign-assets ${response.status}`, response.status, {});
  }
  const { signed = {}, expires_in: seconds = 3600 }: { signed?: Signed; expires_in?: number } =
    await response.json();
  const venceEn = Date.now() + seconds * 1000;
  for (const [url, firmada] of Object.entries(signed)) cache.set(url, { firmada, venceEn });
  return signed;
}

/** Lets the images of a text that is already in the page open. Answers how many it holds. */
export async function signImagesIn(element: Element | null | undefined): Promise<number> {
  const images = [...(element?.querySelectorAll('img[src]') ?? [])].filter((image) =>
    isAssetAddress(image.getAttribute('src') ?? ''),
  );
  await Promise.all(images.map(signImage));
  return images.length;
}

async function signImage(image: Element) {
  const url = image.getAttribute('src') ?? '';
  const signed = await signAssetUrl(url);
  // The page may have moved on meanwhile.
  const isStillThere = image.isConnected && image.getAttribute('src') === url;
  if (signed !== url && isStillThere) image.setAttribute('src', signed);
}

import { useEffect, useState } from 'react';
import { cachedSignedUrl, signAssetUrl, type TokenSource } from './signing';

/** The address that a view of a stored file shows, and whether a better one is on its way. */
export function useSignedUrl(
  url: string,
  workspaceId?: string | null,
  token?: TokenSource,
): { url: string; resolviendo: boolean } {
  const [shown, setShown] = useState(() => firstSight(url));
  if (shown.of !== url) setShown(firstSight(url));
  const { signed, isTried } = shown;

  // What is open stays open: a new token would only load it anew.
  useEffect(() => {
    if (signed) return;
    let isCurrent = true;
    void signAssetUrl(url, workspaceId, token).then((result) => {
      if (!isCurrent) return;
      const isSigned = result !== url;
      setShown((before) =>
        !isSigned && before.isTried
          ? before
          : { of: url, signed: isSigned ? result : null, isTried: true },
      );
    });
    return () => {
      isCurrent = false;
    };
  }, [signed, url, workspaceId, token]);

  return { url: signed ?? url, resolviendo: !signed && !isTried };
}

const firstSight = (url: string) => ({ of: url, signed: cachedSignedUrl(url), isTried: false });

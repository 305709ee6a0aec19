import { type ReactNode, useState } from 'react';
import type { WebClip } from '../../records/clip';
import { clipIconUrl } from './texts';

interface SiteIconProps {
  clip: WebClip;
  size: number;
  /** Until it is there, and where the site has none. */
  children: ReactNode;
}

/** The picture of the site that a clip is from. */
export function SiteIcon({ clip, size, children }: SiteIconProps) {
  const address = clipIconUrl(clip);
  const [state, setState] = useState<{ of: string; isThere: boolean }>();
  const isThere = state?.of === address && state.isThere;
  if (!address || (state?.of === address && !state.isThere)) return children;
  return (
    <>
      {!isThere && children}
      <img
        src={address}
        alt=""
        width={size}
        height={size}
        loading="lazy"
        referrerPolicy="no-referrer"
        // Many sites take their time, or have gone.
        style={isThere ? undefined : { position: 'absolute', opacity: 0 }}
        onLoad={() => setState({ of: address, isThere: true })}
        onError={() => setState({ of: address, isThere: false })}
      />
    </>
  );
}

import { useState } from 'react';
import { fetchIcalFeedUrl, regenerateIcalFeedUrl } from '../../backend/calls/calendar';
import { useAuth } from '../../backend/session';

export type IcalGuide = 'google' | 'apple' | 'outlook';

/** Where the person reads the workspace's tasks as a calendar. */
export function useIcalFeed(workspaceId: string) {
  const { getToken } = useAuth();
  const [icalUrl, setIcalUrl] = useState<string | null>(null);
  const [icalCommonEnded, setIcalCommonEnded] = useState(false);
  const [icalLoading, setIcalLoading] = useState(false);
  const [icalExpanded, setIcalExpanded] = useState(false);
  const [icalGuide, setIcalGuide] = useState<IcalGuide>('google');

  async function ask(address: typeof fetchIcalFeedUrl) {
    setIcalLoading(true);
    try {
      const feed = await address(workspaceId, getToken());
      setIcalUrl(feed?.url ?? null);
      setIcalCommonEnded(feed?.common_ended ?? false);
    } finally {
      setIcalLoading(false);
    }
  }
  return {
    icalUrl,
    icalCommonEnded,
    icalLoading,
    icalExpanded,
    icalGuide,
    setIcalExpanded,
    setIcalGuide,
    /** One that can't be read is asked for again when the tab is next shown. */
    async loadIcalUrl() {
      if (!icalUrl && !icalLoading) await ask(fetchIcalFeedUrl).catch(() => {});
    },
    regenerateIcalUrl: () => ask(regenerateIcalFeedUrl),
  };
}

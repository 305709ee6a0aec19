import { useState } from 'react';
import { fetchIcalFeedUrl, regenerateIcalFeedUrl } from '../../backend/calls/calendar';
import { useAuth } from '../../backend/session';

export type IcalGuide = 'google' | 'apple' | 'outlook';

/** Where the workspace publishes its tasks as a calendar. */
export function useIcalFeed(workspaceId: string) {
  const { getToken } = useAuth();
  const [icalUrl, setIcalUrl] = useState<string | null>(null);
  const [icalLoading, setIcalLoading] = useState(false);
  const [icalExpanded, setIcalExpanded] = useState(false);
  const [icalGuide, setIcalGuide] = useState<IcalGuide>('google');

  async function ask(address: typeof fetchIcalFeedUrl) {
    setIcalLoading(true);
    try {
      setIcalUrl((await address(workspaceId, getToken()))?.url ?? null);
    } finally {
      setIcalLoading(false);
    }
  }
  return {
    icalUrl,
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

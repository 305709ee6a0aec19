import { useEffect } from 'react';

/** Ends the connection to Notion in the window that it ran in: hands the result back and closes. */
export function NotionCallbackPage() {
  useEffect(() => {
    const query = new URLSearchParams(location.search);
    const field = (name: string) => query.get(name) ?? '';
    const error = query.get('error');
    try {
      window.opener?.postMessage(
        {
          source: 'notion-oauth',
          access_token: field('access_token'),
          workspace_name: field('workspace_name') || 'Notion',
          workspace_icon: field('workspace_icon'),
          state: field('state'),
          ...(error && { error }),
        },
        location.origin,
      );
    } catch {
      // The opener is gone; all that is left is to close.
    }
    const timer = setTimeout(() => window.close(), 300);
    return () => clearTimeout(timer);
  }, []);

  return null;
}

import { storedAccessToken } from '../tokens';
import type { Token } from './request';

type Waiting<Value> = { keys: Set<string>; values: Promise<Record<string, Value>> };

/**
 * Many parts of a screen ask for the same kind of thing at once, such as each day for its note: what is
 * asked for within the same moment becomes one request, which answers by key.
 */
export function gather<Value>(
  readAll: (workspaceId: string, keys: string[], token: Token) => Promise<Record<string, Value>>,
) {
  const waiting = new Map<string, Waiting<Value>>();
  return (workspaceId: string, keys: readonly string[], token: Token = storedAccessToken()) => {
    const group = `${workspaceId} ${token}`;
    let together = waiting.get(group);
    if (!together) {
      const asked = new Set<string>();
      const values = Promise.resolve().then(() => {
        waiting.delete(group);
        return readAll(workspaceId, [...asked], token);
      });
      together = { keys: asked, values };
      waiting.set(group, together);
    }
    for (const key of keys) together.keys.add(key);
    return together.values;
  };
}

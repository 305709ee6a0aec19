import { useEffect, useMemo, useState } from 'react';
import { getWorkspacePrefs, setWorkspacePrefs } from '../../backend/calls/workspaces';
import { serverPreferences } from '../../backend/serverPreferences';
import { useAuth } from '../../backend/session';
import { storedTexts, writeJson } from '../../platform/storage';

const PREFERENCE = 'nombresSalteados';

/**
 * The names that somebody doesn't want to be asked about, in this workspace. They are theirs: a browser forgets
 * them when they sign out, and has them again with the next sign-in.
 */
export function useSkippedNames(
  workspaceId: string,
): [skipped: ReadonlySet<string>, skip: (name: string) => void] {
  const { getToken } = useAuth();
  const key = `intelligence_disamb_skipped_v1_${workspaceId}`;
  const [skipped, setSkipped] = useState<readonly string[]>(() => storedTexts(key));

  const { server, add } = useMemo(() => {
    const add = (names: readonly string[]) => {
      const all = [...new Set([...storedTexts(key), ...names])];
      writeJson(key, all);
      setSkipped(all);
    };
    const server = serverPreferences({
      marca: `intelligence_disamb_unsent_${workspaceId}`,
      traer: () => getWorkspacePrefs(workspaceId, getToken()),
      enviar: (values) => setWorkspacePrefs(workspaceId, values, getToken()),
      leer: () => ({ [PREFERENCE]: storedTexts(key) }),
      recibir({ [PREFERENCE]: stored }) {
        const known = Array.isArray(stored) ? stored.map(String) : [];
        // Those that only this device has so far go there, too.
        const isNews = storedTexts(key).some((name) => !known.includes(name));
        add(known);
        if (isNews) server.cambio(PREFERENCE);
      },
    });
    return { server, add };
  }, [workspaceId, key, getToken]);
  useEffect(() => server.empezar(), [server]);

  function skip(name: string) {
    add([name]);
    server.cambio(PREFERENCE);
  }
  return [useMemo(() => new Set(skipped), [skipped]), skip];
}

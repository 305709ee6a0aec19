import { type Dispatch, type SetStateAction, useEffect, useMemo, useState } from 'react';
import { getWorkspace } from '../../backend/calls/workspaces';
import { eventBus } from '../../backend/events';
import { traducir } from '../../i18n';
import { type AvisoDeWorkspace, claveDeAviso } from '../chrome/warnings/aviso';
import { repeatWhileSeen } from '../timers/repeatWhileSeen';

const EVERY = 30 * 60_000;
const CREDIT_ADDRESS = 'https://openrouter.ai/credits';

interface Avisos {
  activeWarnings: AvisoDeWorkspace[];
  /** Takes the keys of the warnings that the person has dismissed. */
  setDismissedWarnings: Dispatch<SetStateAction<ReadonlySet<string>>>;
}

/** What the server has to say about the workspace, and what the page itself ran into. */
export function useAvisosDelWorkspace({
  selectedWorkspaceId,
  warnings,
  token,
}: {
  selectedWorkspaceId: string | null;
  /** As they were when the workspace was opened. */
  warnings: unknown;
  token: string | null;
}): Avisos {
  const [ofWorkspace, setOfWorkspace] = useState<unknown>(null);
  const [dismissed, setDismissedWarnings] = useState<ReadonlySet<string>>(new Set());
  const noCredit = useCreditWarning();

  // biome-ignore lint/correctness/useExhaustiveDependencies: another workspace begins without any.
  useEffect(() => {
    setOfWorkspace(null);
    setDismissedWarnings(new Set());
  }, [selectedWorkspaceId]);

  useEffect(() => {
    if (!selectedWorkspaceId || !token) return;
    let isCurrent = true;
    const fetch = async () => {
      const workspace = await getWorkspace(selectedWorkspaceId, token).catch(() => null);
      if (!workspace || !isCurrent) return;
      setOfWorkspace(workspace.settings?.warnings ?? []);
    };
    const stops = [
      repeatWhileSeen(fetch, EVERY),
      // What was connected again needs no warning.
      eventBus.on('clickup:config-changed', fetch),
      eventBus.on('jira:config-changed', fetch),
    ];
    return () => {
      isCurrent = false;
      for (const stop of stops) stop();
    };
  }, [selectedWorkspaceId, token]);

  const told = ofWorkspace ?? warnings;
  const activeWarnings = useMemo(() => {
    const all = [...(Array.isArray(told) ? (told as AvisoDeWorkspace[]) : []), ...noCredit];
    return all.filter((aviso) => !dismissed.has(claveDeAviso(aviso)));
  }, [told, noCredit, dismissed]);
  return { activeWarnings, setDismissedWarnings };
}

/** Whatever workspace is open: the credit belongs to the provider's account. */
function useCreditWarning(): AvisoDeWorkspace[] {
  const [isUsedUp, setIsUsedUp] = useState(false);
  useEffect(() => eventBus.on('openrouter:insufficient_balance', () => setIsUsedUp(true)), []);
  return useMemo(() => (isUsedUp ? [creditWarning()] : []), [isUsedUp]);
}

const creditWarning = (): AvisoDeWorkspace => ({
  id: 'openrouter_balance',
  level: 'error',
  message: `${traducir('Sin crédito en OpenRouter — las funciones de IA no están disponibles. Recargá saldo en')} ${CREDIT_ADDRESS}`,
});

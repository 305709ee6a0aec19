import { useEffect } from 'react';
import { updateWorkspaceSettings } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { type Idioma, idiomaActual } from '../../i18n';
import type { WorkspaceRecord } from '../../records/workspace';
import { useIsPageOpen } from '../../ui/useIsPageOpen';

const UNITED_STATES =
  /^(?:US\/|Pacific\/Honolulu$|America\/(?:New_York|Detroit|Chicago|Menominee|Denver|Boise|Phoenix|Los_Angeles|Anchorage|Juneau|Sitka|Metlakatla|Yakutat|Nome|Adak|Indiana|Kentucky|North_Dakota|Louisville)(?:\/|$))/;

/** Whether somebody writes 2/3 for the third of February. Browsers in London and Buenos Aires are often American, too. */
export function writesMonthFirst(language: Idioma, locale: string, timeZone: string): boolean {
  const [first] = new Intl.DateTimeFormat(locale).formatToParts();
  return language === 'en' && first?.type === 'month' && UNITED_STATES.test(timeZone);
}

/** All who are in a workspace read its texts alike: so that is said once, by its owner's device. */
export function useOrdenDeFechas(workspace: WorkspaceRecord | null): void {
  const { getToken } = useAuth();
  const { patchWorkspaceSettings } = useWorkspace();
  // By then the page has the language that the person chose.
  const isPageOpen = useIsPageOpen();
  const id =
    workspace?.role === 'owner' && workspace.settings.month_first === undefined
      ? workspace.id
      : null;
  useEffect(() => {
    if (!id || !isPageOpen) return;
    const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
    const month_first = writesMonthFirst(idiomaActual(), navigator.language, timeZone);
    updateWorkspaceSettings(id, { month_first }, getToken())
      .then(({ settings }) => patchWorkspaceSettings(id, { month_first: settings.month_first }))
      .catch((error) => console.warn('[workspace] order of dates:', error));
  }, [id, isPageOpen, getToken, patchWorkspaceSettings]);
}

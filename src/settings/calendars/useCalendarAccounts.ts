import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  addIcalCalendar,
  connectICloudCalendar,
  getCalendarOAuthUrl,
  listCalendarAccounts,
  removeCalendarAccount,
  renameCalendarAccount,
  setCollectionVisible,
} from '../../backend/calls/calendar';
import { openPage } from '../../backend/connectionPopup';
import { useAuth } from '../../backend/session';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import type { CalendarAccount, ServedCollection } from '../../records/calendar/event';
import { puede } from '../../records/roles';
import type { WorkspaceRecord } from '../../records/workspace';
import { textoDeError } from '../../ui/textoDeError';
import { useIcalFeed } from './useIcalFeed';

export type CalendarAccounts = ReturnType<typeof useCalendarAccounts>;
type Alta = 'apple' | 'ical';

const POPUP = { width: 520, height: 660 };
/** The application's address with which a consent ends that was given in another browser. */
const CONNECTED = 'calendar-connected';

export const puedeConectarApple = (appleId: string, applePass: string): boolean =>
  appleId.includes('@') && applePass.trim().length >= 8;

interface Options {
  workspace: Pick<WorkspaceRecord, 'id' | 'role'>;
  /** What the settings show now. */
  editTab: string;
}

/** The calendars that the person has connected to a workspace, and all that can be done about them. */
export function useCalendarAccounts({ workspace, editTab }: Options) {
  const { getToken } = useAuth();
  const isShown = editTab === 'calendar-sync';
  const mayPublish = puede(workspace.role, 'write');
  const [calAccounts, setCalAccounts] = useState<readonly CalendarAccount[]>([]);
  const [calAccountsLoading, setCalAccountsLoading] = useState(false);
  const [isUnread, setUnread] = useState(false);
  const [calConnecting, setCalConnecting] = useState(false);
  const [calError, setCalError] = useState<string | null>(null);
  const [editingAccId, setEditingAccId] = useState<string | null>(null);
  const [panelDeAlta, setPanelDeAlta] = useState<Alta | null>(null);
  const feed = useIcalFeed(workspace.id);
  const known = useRef<number | null>(null);

  const fail = (error: unknown, otherwise: string) => setCalError(textoDeError(error, otherwise));
  const change = (id: string, fields: Partial<CalendarAccount>) =>
    setCalAccounts((accounts) =>
      accounts.map((account) => (account.id === id ? { ...account, ...fields } : account)),
    );

  async function loadCalAccounts() {
    setCalAccountsLoading(true);
    try {
      const { accounts } = await listCalendarAccounts(workspace.id, getToken());
      setCalAccounts(accounts);
      setUnread(false);
      // However an account arrived, its events are wanted.
      if (known.current !== null && accounts.length > known.current) {
        sendWindowEvent('qv:calendars-changed', { sync: true });
      }
      known.current = accounts.length;
    } catch {
      setUnread(true);
    }
    setCalAccountsLoading(false);
  }

  const load = useEffectEvent(() => void loadCalAccounts());
  const open = useEffectEvent(() => {
    load();
    if (mayPublish) void feed.loadIcalUrl();
  });
  useEffect(() => {
    if (!isShown) return;
    open();
    const look = () => load();
    window.addEventListener('focus', look);
    const ignoreLinks = onWindowEvent('qv-deep-link', (link) => {
      if (typeof link === 'string' && link.includes(CONNECTED)) load();
    });
    return () => {
      window.removeEventListener('focus', look);
      ignoreLinks();
    };
  }, [isShown]);

  /** The panel goes once its account is there; where that fails it stays as it was filled in. */
  async function add(connect: () => Promise<unknown>, otherwise: string) {
    setCalError(null);
    try {
      await connect();
    } catch (error) {
      fail(error, otherwise);
      return;
    }
    setPanelDeAlta(null);
    await loadCalAccounts();
  }

  return {
    calAccounts,
    calAccountsLoading,
    isUnread,
    calConnecting,
    calError,
    editingAccId,
    setEditingAccId,
    panelDeAlta,
    mayPublish,
    loadCalAccounts,
    ...feed,

    abrirAlta(alta: Alta | null) {
      setCalError(null);
      setPanelDeAlta(alta === panelDeAlta ? null : alta);
    },

    /** Who comes back from there is found by looking again. */
    async handleConnectCalendar(
      provider: 'google' | 'microsoft' = 'google',
      loginHint: string | null = null,
    ) {
      setPanelDeAlta(null);
      setCalError(null);
      setCalConnecting(true);
      try {
        const asked = getCalendarOAuthUrl(workspace.id, provider, getToken(), { loginHint });
        await openPage(
          asked.then(({ url }) => url),
          'gcal_oauth',
          POPUP,
        );
      } catch (error) {
        fail(error, traducir('No se pudo iniciar la conexión'));
      }
      setCalConnecting(false);
    },

    handleAddApple: (appleId: string, applePass: string) =>
      add(async () => {
        await connectICloudCalendar(workspace.id, appleId.trim(), applePass.trim(), getToken());
        sendWindowEvent('qv:calendars-changed', { sync: true });
      }, traducir('No se pudo conectar iCloud')),

    handleAddIcal: (url: string, name: string) =>
      add(
        () => addIcalCalendar(workspace.id, url.trim(), name.trim(), getToken()),
        traducir('No se pudo agregar el calendario'),
      ),

    async handleRenameAccount({ id, display_name: before }: CalendarAccount, typed: string) {
      const name = typed.trim();
      setEditingAccId(null);
      if (name === before) return;
      change(id, { display_name: name });
      try {
        await renameCalendarAccount(id, name, getToken());
        sendWindowEvent('qv:calendars-changed');
      } catch (error) {
        change(id, { display_name: before });
        fail(error, traducir('No se pudo renombrar'));
      }
    },

    async handleToggleCollection(account: CalendarAccount, { id, is_visible }: ServedCollection) {
      const visible = is_visible === false;
      const collections = account.collections.map((collection) =>
        collection.id === id ? { ...collection, is_visible: visible } : collection,
      );
      change(account.id, { collections });
      try {
        await setCollectionVisible(id, visible, getToken());
        sendWindowEvent('qv:calendars-changed');
      } catch {
        setCalError(traducir('No se pudo cambiar el calendario'));
        await loadCalAccounts();
      }
    },

    async handleDisconnectCalendar(id: string) {
      try {
        await removeCalendarAccount(id, getToken());
        setCalAccounts((accounts) => accounts.filter((account) => account.id !== id));
        known.current = Math.max(0, (known.current ?? 1) - 1);
        sendWindowEvent('qv:calendars-changed');
      } catch (error) {
        fail(error, traducir('No se pudo desconectar'));
      }
    },

    async handleRegenerateIcalUrl() {
      if (!window.confirm(traducir('¿Regenerar la URL? La URL actual dejará de funcionar.')))
        return;
      setCalError(null);
      try {
        await feed.regenerateIcalUrl();
      } catch (error) {
        fail(error, traducir('No se pudo regenerar la URL: la anterior sigue funcionando.'));
      }
    },
  };
}

import type { MessagingLinkState, messagingLinkSetWorkspace } from '../../backend/calls/workspaces';
import type { MessagingChannel } from '../../records/messaging';
import type { CANALES_DE_CHAT } from '../../ui/chatChannels';
import type { ThemePalette } from '../../ui/theme';

export type Canal = (typeof CANALES_DE_CHAT)[number];
export type EstadoDeCanales = Partial<Record<MessagingChannel, MessagingLinkState>>;
export type Alcance = Parameters<typeof messagingLinkSetWorkspace>[1];

export type AccionDeCanal =
  [action: 'verify', code: string] | [action: 'workspace', fields: Alcance] | [action: 'unlink'];
export type EjecutarEnCanal = (channel: MessagingChannel, ...accion: AccionDeCanal) => void;

export interface WorkspaceDeChat {
  id: string;
  name: string;
}

export interface CanalDeChatProps {
  channel: Canal;
  state: MessagingLinkState | undefined;
  themeToUse: ThemePalette;
  workspaces: readonly WorkspaceDeChat[];
  busy: boolean;
  run: EjecutarEnCanal;
  autoCode: string;
}

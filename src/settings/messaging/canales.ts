import { MessageCircle, Send } from 'lucide-react';
import type {
  MessagingChannel,
  MessagingLinkState,
  messagingLinkSetWorkspace,
} from '../../backend/calls/workspaces';

export const CANALES_DE_CHAT = [
  { key: 'whatsapp', name: 'WhatsApp', color: '#25D366', icon: MessageCircle },
  { key: 'telegram', name: 'Telegram', color: '#229ED9', icon: Send },
] as const;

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

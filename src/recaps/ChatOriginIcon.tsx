import { CANALES_DE_CHAT } from '../ui/chatChannels';

/** The messaging service through which a recap came; nothing for all others. */
export function ChatOriginIcon({ origen, size = 13 }: { origen?: string | null; size?: number }) {
  const channel = CANALES_DE_CHAT.find(({ key }) => key === origen);
  if (!channel) return null;
  const { name, color, icon: Icon } = channel;
  return <Icon size={size} color={color} aria-label={name} style={{ flex: 'none' }} />;
}

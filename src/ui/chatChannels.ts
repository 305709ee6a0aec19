import { MessageCircle, Send } from 'lucide-react';

/** The messaging services through which somebody can write to the workspace. */
export const CANALES_DE_CHAT = [
  { key: 'whatsapp', name: 'WhatsApp', color: '#25D366', icon: MessageCircle },
  { key: 'telegram', name: 'Telegram', color: '#229ED9', icon: Send },
] as const;

/** The chats in which people write to the bot. */
export const CANALES_DE_VINCULO = ['whatsapp', 'telegram'] as const;

export type MessagingChannel = (typeof CANALES_DE_VINCULO)[number];

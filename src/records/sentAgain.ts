/**
 * How long a device sends a change again that it had no answer to. So long the server knows what it has done:
 * else things would be made twice.
 */
export const SENT_AGAIN_DAYS = 30;

import { sendWindowEvent } from '../../backend/windowEvents';

export const abrirRecap = (id: number | string) => () => sendWindowEvent('qv:goto-recap', { id });

import { getDaysToAutoClose } from '../../../backend/calls/days';
import { autoCloseDays } from './autoCloseDays';

/** Closes the past days that are still open. While one tab is at it, the others leave it to that one. */
export async function cerrarDiasPasados(
  workspaceId: string,
  token: string,
  isOpen: (workspaceId: string) => boolean,
): Promise<void> {
  const close = async () => {
    const days = await getDaysToAutoClose(workspaceId, token);
    if (days.length > 0 && isOpen(workspaceId)) await autoCloseDays(workspaceId, days, token);
  };
  // Browsers offer the lock on secure addresses only. Without it the server still closes a day once.
  if (!navigator.locks) return close();
  await navigator.locks.request(
    `qv-cierre-${workspaceId}`,
    { ifAvailable: true },
    (lock) => lock && close(),
  );
}

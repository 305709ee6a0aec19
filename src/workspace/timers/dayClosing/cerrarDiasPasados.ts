import { getDaysToAutoClose } from '../../../backend/calls/days';
import { autoCloseDays } from './autoCloseDays';

/** Closes the past days that are still open, in one tab at a time. */
export async function cerrarDiasPasados(
  workspaceId: string,
  token: string,
  isCurrent: () => boolean,
): Promise<void> {
  await navigator.locks?.request(
    `qv-cierre-${workspaceId}`,
    { ifAvailable: true },
    async (lock) => {
      if (!lock) return;
      const days = await getDaysToAutoClose(workspaceId, token);
      if (days.length > 0 && isCurrent()) await autoCloseDays(workspaceId, days, token);
    },
  );
}

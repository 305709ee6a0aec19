import { useEffect, useEffectEvent } from 'react';

/** Opens the day that another section asks for, alone. */
export function useInitialDate(
  date: string | null,
  onConsumed: () => void,
  goToDate: (date: string, options: { expand: boolean }) => Promise<void>,
): void {
  const open = useEffectEvent((date: string) => {
    onConsumed();
    void goToDate(date, { expand: true });
  });
  useEffect(() => {
    if (date) open(date);
  }, [date]);
}

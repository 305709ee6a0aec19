/** Runs some seconds into each new day, as long as the page is open. Returns what ends it. */
export function everyNight(run: () => void, seconds: number): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const schedule = () => {
    timer = setTimeout(() => {
      run();
      schedule();
    }, untilNextDay(seconds));
  };
  schedule();
  return () => clearTimeout(timer);
}

function untilNextDay(seconds: number, now = new Date()): number {
  const next = new Date(now);
  next.setDate(next.getDate() + 1);
  next.setHours(0, 0, seconds, 0);
  return Math.max(1000, next.getTime() - now.getTime());
}

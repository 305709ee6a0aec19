/** Has the browser ask whether to leave the page, which would lose something. Returns what ends it. */
export function askBeforeLeaving(): () => void {
  const ask = (event: BeforeUnloadEvent) => event.preventDefault();
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

/** The same as long as something is under way that is lost with the page. */
export async function askMeanwhile<Result>(run: () => Promise<Result>): Promise<Result> {
  const leaveFreely = askBeforeLeaving();
  try {
    return await run();
  } finally {
    leaveFreely();
  }
}

const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'];

/** Has `clear` leave nothing behind, also where this process is told to end before it gets there. Answers how to do so now. */
export function clearAtEnd(clear) {
  const end = () => process.exit(1);
  const leave = () => {
    process.off('exit', leave);
    for (const signal of SIGNALS) process.off(signal, end);
    clear();
  };
  process.once('exit', leave);
  for (const signal of SIGNALS) process.once(signal, end);
  return leave;
}

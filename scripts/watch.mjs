import { fork } from 'node:child_process';

const LONGEST_PAUSE = 30_000;
/** One that ends sooner than this waits longer each time before it is started again. */
const STEADY = 60_000;

const log = (...said) => console.error(new Date().toISOString(), '[watch]', ...said);

/**
 * Runs the server and starts it again where it ends by itself, noting in the log what it was doing. A signal
 * to this process reaches the server, which then ends in order. Whatever keeps it from its first start ends both.
 */
export function watch(server, args) {
  let child;
  let isStopping = false;
  let hasStarted = false;
  let pause = 1000;
  start();
  const stop = () => {
    isStopping = true;
    if (!child) process.exit(0);
    child.kill('SIGTERM');
  };
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, stop);
  // npm keeps signals to itself: one that was ended has left this process without a parent.
  const { ppid } = process;
  if (process.env.npm_lifecycle_event) {
    setInterval(() => process.ppid === ppid || isStopping || stop(), 1000).unref();
  }

  function start() {
    const underWay = new Map();
    const since = Date.now();
    child = fork(server, args, {
      execArgv: [...process.execArgv, '--import', import.meta.resolve('tsx')],
      env: { ...process.env, QV_WATCHED: '1' },
    });
    child.on('message', ({ started, begun, ended, what }) => {
      hasStarted ||= started === true;
      if (begun) underWay.set(begun, what);
      if (ended) underWay.delete(ended);
    });
    child.once('exit', (code, signal) => {
      child = undefined;
      if (isStopping || !hasStarted) process.exit(code ?? 1);
      const doing = [...underWay.values()].join(', ') || 'nothing';
      log(`The server ended (${signal ?? code}). Under way: ${doing}. It starts again.`);
      pause = Date.now() - since > STEADY ? 1000 : Math.min(pause * 2, LONGEST_PAUSE);
      setTimeout(start, pause);
    });
  }
}

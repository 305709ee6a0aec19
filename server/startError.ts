/** What keeps the server from starting, as a sentence for whoever starts it. */
export class StartError extends Error {}

const UNREACHABLE = ['ECONNREFUSED', 'ENOTFOUND', 'EAI_AGAIN', 'ETIMEDOUT', 'EHOSTUNREACH'];

/** The sentence behind a failed start, or the error itself where only its whole trace helps. */
export function reasonOf(error: unknown): unknown {
  if (error instanceof StartError) return error.message;
  if (!(error instanceof Error)) return error;
  const { code, syscall, port, path } = error as NodeJS.ErrnoException & { port?: number };
  if (code === 'EADDRINUSE') return `Port ${port} is in use: stop what uses it, or set PORT.`;
  if (code === 'ENOSPC') return 'The disk that DATA_DIR lies on is full.';
  if (UNREACHABLE.includes(code ?? '')) {
    return "The PostgreSQL server that DATABASE_URL names can't be reached.";
  }
  if (code === '57P03') return 'The PostgreSQL server that DATABASE_URL names is still starting.';
  if (code === 'EACCES' && syscall === 'listen') return `Port ${port} isn't allowed: set PORT.`;
  if (path && ['EACCES', 'EPERM', 'EROFS', 'ENOENT', 'ENOTDIR'].includes(code ?? '')) {
    return `${path} can't be written: check its rights, or set DATA_DIR.`;
  }
  return error;
}

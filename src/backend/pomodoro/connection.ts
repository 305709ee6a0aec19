export interface PomodoroConnection {
  token: string;
  userId: string;
}

let connection: PomodoroConnection | null = null;

/** The session that the timer belongs to. An answer that arrives under another one is dropped. */
export const currentConnection = () => connection;

export function setConnection(next: PomodoroConnection | null): void {
  connection = next;
}

/** Marks the rows and blocks of this page, so that it can tell its own echoes. */
export const ORIGIN = Math.random().toString(36).slice(2, 12);

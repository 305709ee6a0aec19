import { breadcrumbs, type ConsoleLevel } from '../breadcrumbs';
import { describeValue } from '../describe';
import { redactSecrets } from '../redact';

const LEVELS: ConsoleLevel[] = ['log', 'info', 'warn', 'error', 'debug'];
const LONGEST_LINE = 1200;

let recording = false;

export function captureConsole(): void {
  for (const level of LEVELS) {
    const print = console[level];
    console[level] = (...values: unknown[]) => {
      record(level, values);
      return print.apply(console, values);
    };
  }
}

function record(level: ConsoleLevel, values: unknown[]): void {
  // Describing a value can run its own code, and that code may log.
  if (recording) return;
  recording = true;
  try {
    breadcrumbs.console.push({ t: Date.now(), level, text: consoleLineText(values) });
  } catch {
    // The line still reaches the console.
  } finally {
    recording = false;
  }
}

export function consoleLineText(values: unknown[]): string {
  const text = redactSecrets(values.map(describeValue).join(' '));
  if (text.length <= LONGEST_LINE) return text;
  return `${text.slice(0, LONGEST_LINE)}… (+${text.length - LONGEST_LINE} chars)`;
}

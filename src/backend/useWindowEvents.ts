import { useLayoutEffect, useRef } from 'react';
import { onWindowEvent, type WindowEvents } from './windowEvents';

export type WindowEventHandlers = {
  [Name in keyof WindowEvents]?: (detail: WindowEvents[Name]) => void;
};

/**
 * Hears window events as long as the component is mounted, always with the latest handlers. Which
 * events are heard is settled by the first drawing.
 */
export function useWindowEvents(handlers: WindowEventHandlers): void {
  const latest = useRef(handlers);
  useLayoutEffect(() => {
    latest.current = handlers;
  });
  // Before the effects of what is inside, which may already send something.
  useLayoutEffect(() => {
    const names = Object.keys(latest.current) as (keyof WindowEvents)[];
    const stops = names.map((name) => listen(name, () => latest.current[name]));
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
}

const listen = <Name extends keyof WindowEvents>(
  name: Name,
  handler: () => WindowEventHandlers[Name],
) => onWindowEvent(name, (detail) => handler()?.(detail));

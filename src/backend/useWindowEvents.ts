import { useEffectEvent, useLayoutEffect, useState } from 'react';
import { onWindowEvent, type WindowEvents } from './windowEvents';

type Name = keyof WindowEvents;
type Handlers = { [N in Name]?: (detail: WindowEvents[N]) => void };

/**
 * Hears window events for as long as the component is mounted, with the handlers of its latest
 * drawing. Which events they are is settled by the first one.
 */
export function useWindowEvents(handlers: Handlers): void {
  const [names] = useState(() => Object.keys(handlers) as Name[]);
  const hear = useEffectEvent(<N extends Name>(name: N, detail: WindowEvents[N]) =>
    handlers[name]?.(detail),
  );
  // Before the effects of what is inside, which may already send something.
  useLayoutEffect(() => {
    const stops = names.map((name) => onWindowEvent(name, (detail) => hear(name, detail)));
    return () => {
      for (const stop of stops) stop();
    };
  }, [names]);
}

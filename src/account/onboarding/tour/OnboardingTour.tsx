import { Suspense, useEffect, useEffectEvent, useState } from 'react';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { readText, writeText } from '../../../platform/storage';
import { lazyExport } from '../../../ui/lazyWithReload';
import type { TourHost } from './Tour';

const Tour = lazyExport('Tour', () => import('./Tour'));
const OfertaDelTour = lazyExport('OfertaDelTour', () => import('./OfertaDelTour'));

/** Says that nobody needs to be offered the tour any more. */
const SEEN_KEY = 'qv_onboarding_tour_v1';
const FROM_URL_KEY = `${SEEN_KEY}:url`;

/** Waits until somebody wants the tour, or should be asked. */
export function OnboardingTour(host: TourHost) {
  /** How often it was started: each time from the first step. */
  const [run, setRun] = useState(0);
  const [isRunning, setRunning] = useState(false);
  const [isOffered, setOffered] = useState(false);

  function start() {
    setOffered(false);
    setRun((last) => last + 1);
    setRunning(true);
  }
  function end() {
    setRunning(false);
    writeText(SEEN_KEY, '1');
  }
  function decline() {
    setOffered(false);
    writeText(SEEN_KEY, '1');
  }
  useWindowEvents({
    'qv:start-onboarding-tour': (detail) => (detail?.offer ? setOffered(true) : start()),
  });
  const [isAsked] = useState(() => new URLSearchParams(location.search).get('tour') === '1');
  const startOnce = useEffectEvent(() => {
    if (readText(FROM_URL_KEY)) return;
    writeText(FROM_URL_KEY, '1');
    start();
  });
  useEffect(() => {
    if (isAsked) startOnce();
  }, [isAsked]);

  return (
    <Suspense>
      {isRunning && <Tour key={run} {...host} onEnd={end} />}
      {isOffered && !isRunning && <OfertaDelTour onEmpezar={start} onAhoraNo={decline} />}
    </Suspense>
  );
}

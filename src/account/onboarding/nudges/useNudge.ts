import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { isRecordingActive, onRecordingActiveChange } from '../../../platform/recordingGuard';
import { hayModalBloqueante } from '../hayModalBloqueante';
import { type Nudge, type NudgeContext, nudgesForNow, posponerNudge } from './nudges';

const FIRST_LOOK_MS = 55_000;
const EVERY_MS = 20_000;
const SHOWN_FOR_MS = 12_000;
const AFTER_POINTER_MS = 4_000;
/** As long as the card takes to leave. */
const LEAVING_MS = 320;

const ACTIVITY = ['mousemove', 'mousedown', 'keydown', 'scroll', 'touchstart'];

/** The tip that is shown, which comes when nobody is in the middle of something and goes by itself. */
export function useNudge(readContext: () => NudgeContext) {
  const [nudge, setNudge] = useState<Nudge | null>(null);
  const [isLeaving, setLeaving] = useState(false);
  const lastShown = useRef(Number.NEGATIVE_INFINITY);
  const lastActivity = useLastActivity();

  const look = useEffectEvent(() => {
    if (nudge || isRecordingActive() || hayModalBloqueante() || document.hidden) return;
    const now = Date.now();
    const times = { now, lastActivity: lastActivity.current, lastShown: lastShown.current };
    const fitting = nudgesForNow(readContext(), times);
    const next = fitting[Math.floor(Math.random() * fitting.length)];
    if (!next) return;
    lastShown.current = now;
    posponerNudge(next.id, next.cooldownDays);
    setLeaving(false);
    setNudge(next);
  });
  useEffect(() => {
    const since = Date.now();
    const timer = setInterval(() => Date.now() - since >= FIRST_LOOK_MS && look(), EVERY_MS);
    return () => clearInterval(timer);
  }, []);

  const leave = useCallback(() => setLeaving(true), []);
  const { hold, release } = useAutoHide(nudge, leave);
  useEffect(() => onRecordingActiveChange((isActive) => isActive && leave()), [leave]);
  useEffect(() => {
    if (!isLeaving) return;
    const timer = setTimeout(() => setNudge(null), LEAVING_MS);
    return () => clearTimeout(timer);
  }, [isLeaving]);

  /** Somebody answered it: it stays away for longer. */
  const dismiss = () => {
    if (nudge) posponerNudge(nudge.id, nudge.dismissDays);
    leave();
  };
  return { nudge, isLeaving, dismiss, hold, release };
}

function useLastActivity() {
  const last = useRef(0);
  useEffect(() => {
    const note = () => {
      last.current = Date.now();
    };
    note();
    for (const name of ACTIVITY) window.addEventListener(name, note, { passive: true });
    return () => {
      for (const name of ACTIVITY) window.removeEventListener(name, note);
    };
  }, []);
  return last;
}

/** Nobody loses what they are reading: the time runs only while pointer and keyboard are elsewhere. */
function useAutoHide(nudge: Nudge | null, leave: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const hold = useCallback(() => {
    clearTimeout(timer.current);
    timer.current = undefined;
  }, []);
  const release = useCallback(() => {
    timer.current ??= setTimeout(leave, AFTER_POINTER_MS);
  }, [leave]);
  useEffect(() => {
    if (!nudge) return;
    timer.current = setTimeout(leave, SHOWN_FOR_MS);
    return hold;
  }, [nudge, leave, hold]);
  return { hold, release };
}

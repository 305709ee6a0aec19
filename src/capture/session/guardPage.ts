import { setRecordingActive, shouldConfirmLeave } from '../../platform/recordingGuard';

/** Until the function that it answers is called, leaving the page asks first. */
export function guardPage(): () => void {
  const ask = (event: BeforeUnloadEvent) => {
    if (shouldConfirmLeave()) event.preventDefault();
  };
  setRecordingActive(true);
  window.addEventListener('beforeunload', ask);
  return () => {
    window.removeEventListener('beforeunload', ask);
    setRecordingActive(false);
  };
}

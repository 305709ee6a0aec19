import { desktopBridge } from '../../platform/desktopBridge';

let worker: Worker | null = null;

/** The page's one worker that finds who speaks when. It keeps its models until it is closed. */
export function obtenerWorkerDeDiarizacion(): Worker {
  worker ??= new Worker(scriptAddress(), { type: 'module' });
  return worker;
}

export function cerrarWorkerDeDiarizacion(): void {
  worker?.terminate();
  worker = null;
}

function scriptAddress(): string {
  const script = '/workers/diarizationWorker.js';
  if (!desktopBridge()) return script;
  // The desktop host brings the models along.
  return `${script}?modelsBase=${encodeURIComponent('qv-models://models/')}`;
}

import type { Mermaid } from 'mermaid';
import { isRecordingActive } from '../../platform/recordingGuard';
import { sessionJson, writeSessionJson } from '../../platform/storage';
import { hardReload, isChunkLoadError, serverAnswers } from '../../ui/reload';

const WAITS_MS = [300, 600];
const RELOADED_AT = 'qv_chunk_reload_at';
const BETWEEN_RELOADS_MS = 30_000;

let loading: Promise<Mermaid> | null = null;

/** The renderer of all diagrams. Where it can't be loaded, the next one who asks tries again. */
export function loadDiagramRenderer(): Promise<Mermaid> {
  loading ??= load().catch((error) => {
    loading = null;
    if (isChunkLoadError(error)) void reloadOnce();
    throw error;
  });
  return loading;
}

async function load(): Promise<Mermaid> {
  for (const wait of WAITS_MS) {
    try {
      return await initialised();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, wait));
    }
  }
  return initialised();
}

async function initialised(): Promise<Mermaid> {
  const { default: mermaid } = await import('mermaid');
  mermaid.initialize({
    startOnLoad: false,
    securityLevel: 'strict',
    theme: 'default',
    // Labels as HTML would be lost when the drawing is cleaned.
    htmlLabels: false,
    journey: { textPlacement: 'tspan' },
    timeline: { textPlacement: 'tspan' },
    suppressErrorRendering: true,
  });
  return mermaid;
}

/** A newer version may have taken the place of the files of this one. */
async function reloadOnce() {
  if (isRecordingActive() || !(await serverAnswers())) return;
  const before = sessionJson(RELOADED_AT);
  if (typeof before === 'number' && Date.now() - before < BETWEEN_RELOADS_MS) return;
  if (writeSessionJson(RELOADED_AT, Date.now())) void hardReload();
}

import { buildCaptureGraph, type CaptureGraph, type SourceName } from '../../audio';
import { connect } from './keepMicrophone';
import type { Holdings } from './types';

const LONGEST_START_MS = 1000;

export interface Mix {
  context: AudioContext;
  graph: CaptureGraph;
}

/** The graph with these streams on it, or null: then they are recorded as they are. */
export async function mixStreams(
  held: Holdings,
  streams: Partial<Record<SourceName, MediaStream | null>>,
  { names, sampleRate }: { names: readonly SourceName[]; sampleRate?: number },
): Promise<Mix | null> {
  try {
    const context = new AudioContext(sampleRate ? { sampleRate } : {});
    held.add(() => {
      context.onstatechange = null;
      return context.close();
    });
    // A call or a sleeping computer may have silenced it.
    context.onstatechange = () => void (context.state !== 'running' && context.resume());
    if (context.state !== 'running') await Promise.race([context.resume(), soon()]);
    const graph = await buildCaptureGraph(context, names);
    held.add(() => graph.destruir());
    for (const name of names) {
      const [stream, input] = [streams[name], graph.entradas[name]];
      if (stream && input) connect(stream, input);
    }
    if (graph.problemas.length > 0) console.warn('[audio]', graph.problemas);
    return { context, graph };
  } catch (error) {
    console.warn('[audio] se graba sin procesar:', error);
    return null;
  }
}

/** Without a press of the person a browser may keep it waiting for good. */
const soon = () => new Promise((resolve) => setTimeout(resolve, LONGEST_START_MS));

import { env, InferenceSession } from 'onnxruntime-web/wasm';

export { type InferenceSession, Tensor } from 'onnxruntime-web/wasm';

// More than one thread needs a page that is isolated from all others.
env.wasm.numThreads = 1;

/** For workers alone: a model keeps its thread busy. */
export async function openModel(model: string | ArrayBuffer): Promise<InferenceSession> {
  const bytes = typeof model === 'string' ? await fetchModel(model) : model;
  return InferenceSession.create(new Uint8Array(bytes), { executionProviders: ['wasm'] });
}

async function fetchModel(address: string): Promise<ArrayBuffer> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${address}: ${response.status}`);
  return response.arrayBuffer();
}

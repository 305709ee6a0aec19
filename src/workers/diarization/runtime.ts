import { env, InferenceSession, Tensor } from 'onnxruntime-web/webgpu';

/** What a model answers, by the names that it has for it. */
export type Outputs = Record<string, { data: ArrayLike<number>; dims: readonly number[] }>;

export interface Model {
  run(values: Float32Array, shape: readonly number[]): Promise<Outputs>;
}

// More than one thread needs a page that is isolated from all others.
env.wasm.numThreads = 1;
env.wasm.wasmPaths = {
  wasm: new URL('/wasm/ort-wasm-simd-threaded.asyncify.wasm', self.location.origin).href,
};

/** On the graphics card where there is one that can do it. */
export async function openModel(bytes: Uint8Array): Promise<Model> {
  const open = (device: 'webgpu' | 'wasm') =>
    InferenceSession.create(bytes, { executionProviders: [device] });
  const session = await open('webgpu').catch(() => open('wasm'));
  const [input = ''] = session.inputNames;
  return {
    async run(values, shape) {
      const answer = await session.run({ [input]: new Tensor('float32', values, shape) });
      return answer as unknown as Outputs;
    },
  };
}

const ADDRESS = '/wasm/rnnoise.wasm';

let loading: Promise<WebAssembly.Module> | null = null;

/** Compiled once for the page. After a failure the next recording tries again. */
export function loadRnnoiseModule(): Promise<WebAssembly.Module> {
  loading ??= load().catch((error) => {
    loading = null;
    throw error;
  });
  return loading;
}

async function load(): Promise<WebAssembly.Module> {
  const response = await fetch(ADDRESS);
  if (!response.ok) throw new Error(`rnnoise.wasm: ${response.status}`);
  return WebAssembly.compile(await response.arrayBuffer());
}

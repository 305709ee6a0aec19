import { startFakeModel } from './fakeModel';
import { startTestServer } from './server';

/** A server that has a language model and one that has none, for what both do in their own way. */
export async function startPair() {
  const model = await startFakeModel();
  const [plain, clever] = await Promise.all([
    startTestServer(),
    startTestServer({ aiUrl: model.url }),
  ]);
  return {
    model,
    plain,
    clever,
    async stop() {
      await Promise.all([plain.stop(), clever.stop()]);
      await model.stop();
    },
  };
}

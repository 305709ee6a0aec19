// `node --import tsx scripts/fakeModel.ts [port]`: a language model and a transcriber that say the same thing
// to everybody, to see the application work with AI_URL and SPEECH_URL where no real one can be had.
import { startFakeModel } from '../server/testing/fakeModel';

const model = await startFakeModel({ port: Number(process.argv[2] ?? 5299), pause: 60 });
console.log(`AI_URL=${model.url} SPEECH_URL=${model.url}`);

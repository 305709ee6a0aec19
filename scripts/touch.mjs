// A thread of `build.mjs`, since a build keeps its own one busy for long: shows that somebody still works.
import { utimesSync } from 'node:fs';
import { workerData as file } from 'node:worker_threads';

setInterval(() => {
  try {
    utimesSync(file, new Date(), new Date());
  } catch (error) {
    // After a long standstill somebody else has taken over.
    if (error.code !== 'ENOENT') throw error;
  }
}, 1000);

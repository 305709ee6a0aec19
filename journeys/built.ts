import { ensureBuilt } from '../scripts/build.mjs';

/** Also a story that is run by itself tries the page as its sources are now. */
export default ensureBuilt;

/** What other sections show of a person's notices. */
export { FilaDeAvisos } from './FilaDeAvisos';

/** What other sections show of a person's voice. */
export { describirHuella } from './fingerprint';
export { useMiVoz } from './useMiVoz';

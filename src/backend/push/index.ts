/** Notices outside of the page: push messages, and those of the system that an open page shows by itself. */
export { avisarQueSeVe, seVeEnAlgunaPestania } from './inView';
export * from './permission';
export * from './registration';
export * from './systemNotices';
export { useAvisosDelSistema } from './useAvisosDelSistema';

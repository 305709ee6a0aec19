export { appLockAvailability, setAppLockEnabled, shouldLockForUser } from './appLock';
export { BloqueoDelTelefono } from './BloqueoDelTelefono';

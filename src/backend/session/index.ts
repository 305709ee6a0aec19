export { useAuth } from './AuthContext';
export { AnybodysSession, AuthProvider } from './AuthProvider';
export { ensureBackendSession } from './clientSession';
export { isBetaTester } from './earlyUsers';
export type { AuthContextValue, AuthUser, SignInResult, TokenPair } from './types';
export { useAccountFlags } from './useAccountFlags';

export { useAuth } from './AuthContext';
export { AnybodysSession, AuthProvider } from './AuthProvider';
export { ensureBackendSession } from './clientSession';
export { isBetaTester } from './earlyUsers';
export type {
  AuthContextValue,
  AuthUser,
  SignInResult,
  SignupResult,
  TokenPair,
} from './types';
export { useAccountFlags } from './useAccountFlags';

export { useAuth } from './AuthContext';
export { AuthProvider } from './AuthProvider';
export { type ClientSessionResult, ensureBackendSession } from './clientSession';
export { isBetaTester } from './earlyUsers';
export type {
  AccountFlags,
  AuthContextValue,
  AuthUser,
  ConfirmResult,
  MagicLinkResult,
  OAuthProvider,
  SignInResult,
  SignupResult,
  TokenPair,
} from './types';
export { useAccountFlags } from './useAccountFlags';

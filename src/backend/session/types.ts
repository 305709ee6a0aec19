import type { WorkspaceRecord } from '../../records/workspace';

export type AuthUser = {
  id: string;
  email?: string;
  /** Known once the server has sent its own record of the user. */
  provider?: string;
  first_name?: string;
  last_name?: string;
  full_name?: string;
  created_at?: string;
  // From the profile.
  avatar_url?: string;
  description?: string;
  language?: string;
};

/** What the backend's own sign-in hands over, to be exchanged for the application's session. */
export type TokenPair = { access_token: string; refresh_token: string };

/** How every sign-in ends. None of them rejects. */
export type SignInResult = {
  success: boolean;
  error?: string | null;
  /** The password or link was right; the second factor is still to come, with this ticket. */
  mfaRequired?: boolean;
  ticket?: string;
  intentosRestantes?: number;
  cancelled?: boolean;
  /** The sign-in goes on in the system's browser. */
  enElNavegador?: boolean;
  workspaces?: WorkspaceRecord[];
};

export type SignupResult = {
  success: boolean;
  error?: string;
  /** The server's own name for what went wrong. */
  code?: string | undefined;
  /** Absent when no answer came. */
  status?: number | undefined;
  message?: string;
  userId?: string;
};

/** `sesion` is not taken yet: the page takes it, or hands it to the desktop app. */
export type ConfirmResult = {
  success: boolean;
  error?: string;
  message?: string;
  sesion?: TokenPair | null;
};

export type MagicLinkResult = { success: boolean; error?: string; status?: number };

export type AuthContextValue = {
  user: AuthUser | null;
  token: string | null;
  /** At start until the stored session is restored, and while a sign-in runs. */
  loading: boolean;
  /** True until the stored session is restored, then false for the life of the page. */
  initializing: boolean;
  error: string | null;
  isAuthenticated: boolean;

  signup(
    email: string,
    password: string,
    name: string,
    terminosVersion: string,
  ): Promise<SignupResult>;
  login(email: string, password: string, remember?: boolean): Promise<SignInResult>;
  verifyMfa(ticket: string, codigo: string, remember?: boolean): Promise<SignInResult>;
  confirmEmail(email: string, confirmationToken: string): Promise<ConfirmResult>;
  sendMagicLink(email: string): Promise<MagicLinkResult>;
  loginWithOAuth(provider: OAuthProvider): Promise<SignInResult>;
  loginWithApple(): Promise<SignInResult>;
  handleOAuthCallback(accessToken: string, refreshToken?: string | null): Promise<SignInResult>;

  logout(): void;
  refreshAuthToken(): Promise<boolean>;
  /** A new function with every new token. */
  getToken(): string | null;
  setError(error: string | null): void;
  /** In memory only. */
  updateUser(fields: Partial<AuthUser>): void;
};

export type OAuthProvider = 'google' | 'apple';

export type AccountFlags = {
  isAdmin: boolean;
  beta_tester: boolean;
  /** Sees the section "Inicio", as early users do and everybody where nobody is one. */
  ve_inicio: boolean;
  /** Whether the flags of the signed-in user are known yet. */
  resolved: boolean;
};

import { errors, jwtVerify, SignJWT } from 'jose';
import { refuse } from '../refusal';
import type { Services } from '../services';

export interface AccessToken {
  userId: string;
  sessionId: string;
  email: string;
}

export async function signAccessToken(
  { secrets, settings }: Pick<Services, 'secrets' | 'settings'>,
  { userId, sessionId, email }: AccessToken,
): Promise<string> {
  const now = Math.floor(Date.now() / 1000);
  return new SignJWT({ session_id: sessionId, email, role: 'authenticated' })
    .setProtectedHeader({ alg: 'HS256', typ: 'JWT' })
    .setIssuer('quorvanelle')
    .setAudience('authenticated')
    .setSubject(userId)
    .setIssuedAt(now)
    .setExpirationTime(now + settings.accessTokenSeconds)
    .sign(secrets.tokenKey);
}

/** Reads a token or refuses it. The two texts are what the application tells an old token from a wrong one by. */
export async function readAccessToken(
  { secrets }: Pick<Services, 'secrets'>,
  token: string,
  { evenExpired = false } = {},
): Promise<AccessToken> {
  try {
    const { payload } = await jwtVerify(token, secrets.tokenKey, {
      issuer: 'quorvanelle',
      audience: 'authenticated',
      algorithms: ['HS256'],
      ...(evenExpired ? { currentDate: new Date(0) } : {}),
    });
    return {
      userId: String(payload.sub),
      sessionId: String(payload.session_id),
      email: String(payload.email),
    };
  } catch (error) {
    return refuse(401, error instanceof errors.JWTExpired ? 'JWT expired' : 'Invalid JWT');
  }
}

import { EARLY_USER_IDS } from '../../platform/deployment';

/** Early users see new sections and new versions first. */
export function isBetaTester(
  account: { beta_tester: boolean },
  user: { id: string } | null | undefined,
): boolean {
  return account.beta_tester || (user ? EARLY_USER_IDS.includes(user.id) : false);
}

import { ServerFunctionError } from '../../backend/caller';
import type { Attempt, FirstAttempt } from '../../backend/calls/calendar';
import { newUuid } from '../../platform/uuid';

export const attemptAfter = (first: FirstAttempt | undefined): Attempt => ({
  request_id: newUuid(),
  first_attempt: first,
});

/** What the next attempt follows, once this one for a calendar has failed. */
export function failedAttempt(
  { request_id, first_attempt: first }: Attempt,
  calendar: string | null | undefined,
  error: unknown,
): FirstAttempt | undefined {
  const isRefused = error instanceof ServerFunctionError && error.status < 500;
  if (!calendar || isRefused || first?.collection_id === calendar) return first;
  return { request_id, collection_id: calendar };
}

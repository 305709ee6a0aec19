import { beforeEach, expect, test, vi } from 'vitest';
import { QueryError } from './database/database';
import { refusalOf } from './refusal';

beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

test.each([
  ['a text for a number', '22P02', 400],
  ['a value that the column refuses', '23514', 400],
  ['a value that is missing', '23502', 400],
  ['what somebody just deleted', '23503', 409],
  ['what somebody just made', '23505', 409],
  ['two changes that waited for each other', '40P01', 409],
  ['a full disk', '53100', 507],
  ['what nobody thought of', 'XX000', 500],
])('a query that fails for %s (%s) is answered %i', (_, code, status) => {
  expect(refusalOf(new QueryError('failed', code), 'test').status).toBe(status);
});

import { QueryClient, QueryObserver } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { showInReading } from './showInReading';

test('a reading that began before a change does not take it back', async () => {
  const client = new QueryClient();
  const answers: ((name: string) => void)[] = [];
  const observer = new QueryObserver(client, {
    queryKey: ['name'],
    queryFn: () => new Promise<string>((answer) => answers.push(answer)),
  });
  const stop = observer.subscribe(() => {});
  answers[0]?.('old');
  await vi.waitFor(() => expect(observer.getCurrentResult().data).toBe('old'));

  void observer.refetch();
  await showInReading(client, ['name'], 'new');
  answers[1]?.('old');
  await vi.waitFor(() => expect(answers).toHaveLength(3));
  expect(observer.getCurrentResult().data).toBe('new');
  answers[2]?.('newer');
  await vi.waitFor(() => expect(observer.getCurrentResult().data).toBe('newer'));
  stop();
});

import { useCallback, useMemo } from 'react';
import { useUnsentText } from './useUnsentText';

/**
 * A form that is sent as a whole, and kept until then as any unsent text is. Only what differs from `given`, which
 * it opens with, is the person's own.
 */
export function useUnsentForm<Form extends object>(key: string, given: Form) {
  const [text, write] = useUnsentText(key);
  const form = useMemo(() => ({ ...given, ...ownOf<Form>(text) }), [given, text]);
  const change = (fields: Partial<Form>) =>
    write((before) => {
      const own = Object.entries({ ...ownOf<Form>(before), ...fields }).filter(
        ([name, value]) => value !== given[name as keyof Form],
      );
      return own.length > 0 ? JSON.stringify(Object.fromEntries(own)) : '';
    });
  const forget = useCallback(() => write(() => ''), [write]);
  return { form, change, forget, isWritten: text !== '' };
}

const ownOf = <Form>(text: string): Partial<Form> => (text ? JSON.parse(text) : {});

import { expect, test } from 'vitest';
import { editTogether, fromEditors } from './editedTogether';

test('an editor that was closed takes nothing from one that was opened since', () => {
  const isEdited = () => 'from_editor' in fromEditors(7, { content: '' }, { content: 'document' });
  const [first, second] = [editTogether('document', 7), editTogether('document', 7)];
  first();
  first();
  expect(isEdited()).toBe(true);
  second();
  expect(isEdited()).toBe(false);
});

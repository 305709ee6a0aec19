// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { BlockNoteView } from '@blocknote/mantine';
import { act } from 'react';
import { expect, test } from 'vitest';
import { enter, fire, render } from '../../ui/testing';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
import { EditableContext } from '../schema/editable';
import { changeText } from './changeText';
import { formerIds } from './formerIds';

test('boxes and formulas change their line, though it has come in anew under another id', async () => {
  window.matchMedia ??= () => ({ addEventListener() {}, removeEventListener() {} }) as never;
  Element.prototype.scrollIntoView ??= () => {};
  const lines = (): PartialRichBlock[] => [
    { type: 'checkListItem', content: 'Pan' },
    { type: 'checkListItem', content: 'Leche' },
    { type: 'math', props: { code: 'a+b' } },
  ];
  const options = { schema: richContentSchema, extensions: [formerIds()], initialContent: lines() };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  const { container } = render(
    <EditableContext value={true}>
      <BlockNoteView editor={editor} />
    </EditableContext>,
  );
  const part = (selector: string) => container.querySelector(selector) as HTMLElement;
  const press = (selector: string) =>
    fire(part(selector), new MouseEvent('click', { bubbles: true }));
  const comeInAnew = () => act(async () => changeText(editor, lines()));
  const props = () => editor.document.map((block) => block.props);

  await comeInAnew();
  await comeInAnew();
  press('.bn-block-outer:nth-child(2) input');
  expect(props()).toMatchObject([{ checked: false }, { checked: true }, { code: 'a+b' }]);
  press('[data-opens]');
  enter(part('textarea') as HTMLTextAreaElement, 'a-b');
  press('footer button:last-child');
  expect(props()[2]).toEqual({ code: 'a-b' });
});

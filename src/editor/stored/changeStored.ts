import { serialize } from '../area/serialize';
import type { RichEditor } from '../schema';
import { changeUnseen, hiddenEditor } from '../together/hiddenEditor';
import type { RichTextEditorProps } from '../types';
import { storedToBlocks } from './toBlocks';

/** Does to a stored text what its editor is no longer there for. */
export function changeStored<Result>(
  owner: Pick<RichTextEditorProps, 'changeStored'>,
  change: (editor: RichEditor) => Result,
): Result | undefined {
  let result: Result | undefined;
  owner.changeStored?.((content) => {
    const changed = changeUnseen(storedToBlocks(content, hiddenEditor()), change);
    result = changed.result;
    return serialize(changed.text);
  });
  return result;
}

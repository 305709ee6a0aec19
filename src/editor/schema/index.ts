import {
  type Block,
  type BlockNoteEditor,
  BlockNoteSchema,
  defaultBlockSpecs,
  defaultInlineContentSpecs,
  type InlineContent,
  type PartialBlock,
} from '@blocknote/core';
import { columnSpecs } from '../columns/columnSpecs';
import { ownBlockSpecs } from './blockSpecs';
import { inlineSpecs } from './inlineSpecs';

/**
 * What a rich text can hold, wherever it is read or written. Blocks side by side are part of it also where
 * nobody can make them: a text must not depend on the editor that shows it.
 */
export const richContentSchema = BlockNoteSchema.create({
  blockSpecs: { ...defaultBlockSpecs, ...ownBlockSpecs, ...columnSpecs },
  inlineContentSpecs: { ...defaultInlineContentSpecs, ...inlineSpecs },
});

export type RichBlocks = typeof richContentSchema.blockSchema;
export type RichInlines = typeof richContentSchema.inlineContentSchema;
export type RichStyles = typeof richContentSchema.styleSchema;

/** The framework's editor with everything that a text of ours can hold. */
export type RichEditor = BlockNoteEditor<RichBlocks, RichInlines, RichStyles>;
export type RichBlock = Block<RichBlocks, RichInlines, RichStyles>;
export type PartialRichBlock = PartialBlock<RichBlocks, RichInlines, RichStyles>;
/** A piece of a line. */
export type RichInline = InlineContent<RichInlines, RichStyles>;

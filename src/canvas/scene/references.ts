import type { CanvasRef } from '../../records/canvas';
import type { ExcalidrawElement } from './types';

/** Stored boards carry it in the links of their cards. No name under ".invalid" ever leads anywhere. */
export const REF_URL_BASE = 'https://canvas-ref.quorvanelle.invalid/';

const DEFAULT_WIDTH = 240;

export const referenceOf = ({ customData }: ExcalidrawElement): CanvasRef | undefined =>
  customData?.qvRef;

export const isReference = (element: ExcalidrawElement): boolean => Boolean(referenceOf(element));

export const linkOf = ({ refType, id }: CanvasRef): string =>
  `${REF_URL_BASE}${refType}/${encodeURIComponent(id)}`;

/** A card keeps its shape, whatever its width. */
export const heightOfCard = ({ width }: Pick<ExcalidrawElement, 'width'>): number =>
  Math.round(Math.abs(width || DEFAULT_WIDTH) * 0.3);

/** What is drawn of it is the card; nothing of the element underneath shows. */
export const asCard = (element: ExcalidrawElement): ExcalidrawElement => ({
  ...element,
  roughness: 0,
  strokeColor: 'transparent',
  backgroundColor: 'transparent',
  height: heightOfCard(element),
});

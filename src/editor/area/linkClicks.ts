import { isAssetAddress, signAssetUrl } from '../../backend/assets';
import { sendWindowEvent } from '../../backend/windowEvents';
import { openWhenKnown } from '../../platform/duringPress';
import { direccionSegura } from '../../platform/safeAddress';
import { documentOfLink } from '../stored/migrate';

/** A link between imported pages that the import couldn't resolve. */
const UNRESOLVED = '#nref-';

const ANOTHER_PROGRAM = /^(?:mailto|tel):/i;

export function onLinkClick({ target }: MouseEvent) {
  const link = target instanceof Element ? target.closest('a') : null;
  const href = link?.getAttribute('href') ?? '';
  const documentId = documentOfLink(href);
  if (documentId) sendWindowEvent('qv:open-document', { documentId });
  if (documentId || href.startsWith(UNRESOLVED)) return;
  const address = ANOTHER_PROGRAM.test(href) ? href : direccionSegura(href);
  // The address of a stored file opens nothing by itself.
  if (address && isAssetAddress(address)) void openWhenKnown(signAssetUrl(address));
  else if (address) window.open(address, '_blank', 'noopener');
}

import { traducir } from '../../i18n';
import { MessagePage } from '../../ui/MessagePage';

/** Where the links to the terms lead until the deployment names the site that holds them. */
export function TermsNotPublishedPage() {
  return (
    <MessagePage
      title={traducir('Sin publicar todavía')}
      text={traducir(
        'Quien administra este servidor todavía no publicó sus términos ni su política de privacidad.',
      )}
    />
  );
}

/*
 * Shows the privacy policy in the common folding view, under its title from the app's strings.
 */
import { ovStrings } from '@/core/strings';

import { LegalDocumentView } from './LegalDocumentView';
import { privacyPolicy } from './privacyPolicy';

export function ScrPrivacyPolicy() {
  // The document is a module constant, as the view needs, since it takes over the sections on its
  // first render only.
  return <LegalDocumentView title={ovStrings.privacy_policy} document={privacyPolicy} />;
}

/*
 * Shows the terms of service in the common folding view, under its title from the app's strings.
 */
import { ovStrings } from '@/core/strings';

import { LegalDocumentView } from './LegalDocumentView';
import { termsAndCoditions } from './termsOfService';

export function ScrTermsAndServices() {
  return <LegalDocumentView title={ovStrings.terms_services} document={termsAndCoditions} />;
}

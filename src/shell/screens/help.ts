export { LegalDocumentRoute } from '../../support/legal/LegalDocumentRoute';

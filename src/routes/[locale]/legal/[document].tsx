/*
 * Serves the legal document named in the address, outside the tabs.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen(({ LegalDocumentRoute }) => LegalDocumentRoute);

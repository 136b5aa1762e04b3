import { LUMORA_LEGAL_SET, LUMORA_PACKAGE, registerLumoraIdentity } from './appIdentity';

// Loaded by the process entry before the router, so that the first screen's first request already carries it.
const { name, termsLabel, privacyLabel, noticePostal } = LUMORA_LEGAL_SET;
registerLumoraIdentity({ package: LUMORA_PACKAGE, legalSet: name, termsLabel, privacyLabel, noticePostal });

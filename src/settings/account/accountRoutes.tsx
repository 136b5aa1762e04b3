import { BRAND_MARK } from '../../design/brandMark';
import { AccountRoute } from './AccountRoute';
import { ConsentScreen } from './ConsentScreen';
import { EmailsScreen, PhonesScreen } from './contacts/ContactsScreen';
import { DeleteAccountScreen } from './deletion/DeleteAccountScreen';
import { DataExportScreen } from './export/DataExportScreen';
import { ProfileScreen } from './profile/ProfileScreen';

export const ConsentRoute = () => <AccountRoute screen={ConsentScreen} logo={BRAND_MARK} />;

export const DataExportRoute = () => <AccountRoute screen={DataExportScreen} logo={BRAND_MARK} />;

export const DeleteAccountRoute = () => <AccountRoute screen={DeleteAccountScreen} logo={BRAND_MARK} />;

export const EmailsRoute = () => <AccountRoute screen={EmailsScreen} logo={BRAND_MARK} />;

export const PhonesRoute = () => <AccountRoute screen={PhonesScreen} logo={BRAND_MARK} />;

export const ProfileRoute = () => <AccountRoute screen={ProfileScreen} logo={BRAND_MARK} />;

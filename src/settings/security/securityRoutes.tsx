import { BRAND_MARK } from '../../design/brandMark';
import { AccountRoute } from '../account/AccountRoute';
import { PasswordScreen } from './PasswordScreen';
import { SessionsScreen } from './SessionsScreen';

export const PasswordRoute = () => <AccountRoute screen={PasswordScreen} logo={BRAND_MARK} />;

export const SessionsRoute = () => <AccountRoute screen={SessionsScreen} logo={BRAND_MARK} />;

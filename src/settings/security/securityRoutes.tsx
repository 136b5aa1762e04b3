import { BRAND_MARK } from '../../design/brandMark';
import { AccountRoute } from '../account/AccountRoute';
import { ConnectedAccountsScreen } from './ConnectedAccountsScreen';
import { PasswordScreen } from './PasswordScreen';
import { SessionsScreen } from './SessionsScreen';
import { TrustedDevicesRouteScreen } from './TrustedDevicesScreen';
import { TwoFactorScreen } from './twoFactor/TwoFactorScreen';

export const TwoFactorRoute = () => <AccountRoute screen={TwoFactorScreen} logo={BRAND_MARK} />;

export const SessionsRoute = () => <AccountRoute screen={SessionsScreen} logo={BRAND_MARK} />;

export const TrustedDevicesRoute = () => (
  <AccountRoute screen={TrustedDevicesRouteScreen} logo={BRAND_MARK} />
);

export const ConnectedAccountsRoute = () => (
  <AccountRoute screen={ConnectedAccountsScreen} logo={BRAND_MARK} />
);

export const PasswordRoute = () => <AccountRoute screen={PasswordScreen} logo={BRAND_MARK} />;

export { SettingsScreen } from '../../settings/SettingsScreen';
export {
  ConsentRoute,
  DataExportRoute,
  DeleteAccountRoute,
  EmailsRoute,
  PhonesRoute,
  ProfileRoute,
} from '../../settings/account/accountRoutes';
export {
  BlocksRoute,
  DevicesRoute,
  LumoraNotificationSettingsRoute,
  LumoraPreferencesRoute,
} from '../../settings/member/memberSettingsRoutes';
export {
  ConnectedAccountsRoute,
  PasswordRoute,
  SessionsRoute,
  TrustedDevicesRoute,
  TwoFactorRoute,
} from '../../settings/security/securityRoutes';

export { SettingsScreen } from '../../settings/SettingsScreen';
export {
  ConsentRoute,
  DataExportRoute,
  DeleteAccountRoute,
  EmailsRoute,
  PhonesRoute,
  ProfileRoute,
} from '../../settings/account/accountRoutes';
export { BlocksRoute, LumoraPreferencesRoute } from '../../settings/member/memberSettingsRoutes';
export { PasswordRoute, SessionsRoute } from '../../settings/security/securityRoutes';

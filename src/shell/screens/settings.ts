export { SettingsScreen } from '../../settings/SettingsScreen';
export {
  ConsentRoute,
  DataExportRoute,
  DeleteAccountRoute,
  EmailsRoute,
  PhonesRoute,
} from '../../settings/account/accountRoutes';

export { AppTabs as default } from '../../../shell/tabs/AppTabs';

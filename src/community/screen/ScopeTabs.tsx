import { UnderlineTabs } from '../../chrome/controls/tabsAndSwitch';

/** Parts a list of the community by what its rows are. */
export const CommunityScopeTabs = UnderlineTabs;

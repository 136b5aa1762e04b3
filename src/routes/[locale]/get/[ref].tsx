import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen(({ HandoffRoute }) => HandoffRoute);

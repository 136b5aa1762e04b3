import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen(({ MyListTabRoute }) => MyListTabRoute);

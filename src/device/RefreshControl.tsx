import { RefreshControl as PlatformRefreshControl, type RefreshControlProps } from 'react-native';

export function RefreshControl(props: RefreshControlProps) {
  return <PlatformRefreshControl {...props} />;
}

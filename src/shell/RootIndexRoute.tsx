import { Redirect } from 'expo-router';

export function RootIndexRoute() {
  return <Redirect href="/en" />;
}

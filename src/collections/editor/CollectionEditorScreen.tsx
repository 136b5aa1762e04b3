import { useEffect, useEffectEvent, useState } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet } from 'react-native';

import { useOnScreenRefocus } from '../../chrome/screen/screenEvents';
import { useIsInFront } from '../../design/screenRoleContext';
import { localePath, ROUTES } from '../../core/routes/routePaths';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { screenKeyboardBehavior } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import { appRouter } from '../../navigation/routerBinding';
import { CollectionCreateFlow } from '../wizard/CollectionCreateFlow';
import { CollectionEditForm } from './CollectionEditForm';
import type { EditorPageProps } from './EditorFrame';
import { EditorGhost } from './EditorGhost';

type EditorProps = EditorPageProps & {
  /** Without it, a new collection is made. */
  collectionId?: string;
};

export function CollectionEditorScreen({ collectionId, ...page }: EditorProps) {
  if (collectionId) return <CollectionEditForm {...page} collectionId={collectionId} />;
  return <CreatePage {...page} />;
}

export function CollectionEditorLoadingPage({ collectionId, ...page }: EditorProps) {
  if (collectionId) return <CollectionEditForm {...page} collectionId={collectionId} enabled={false} />;
  const { locale, topInset = 0 } = page;
  return (
    <ScrollView contentContainerStyle={[styles.loading, { paddingTop: topInset + Spacing.three }]}>
      <AsyncBoundary phase="loading" locale={locale} onRetry={() => {}} loading={<EditorGhost />} />
    </ScrollView>
  );
}

/** Where to after the steps: back, or to the collection that was made. */
type Exit = 'back' | { id: string };

function CreatePage({ locale, topInset }: EditorPageProps) {
  const { colors } = useTheme();
  const isInFront = useIsInFront();
  const [exit, setExit] = useState<Exit | null>(null);

  // Left only after the guard has gone from the page, which would ask once more.
  const leave = (to: Exit) => {
    // Whoever went elsewhere while the collection was being made finds it here on return.
    if (!isInFront()) return;
    if (to !== 'back') appRouter.replace(localePath(locale, `/collections/${to.id}`));
    else if (appRouter.canGoBack()) appRouter.back();
    else appRouter.replace(localePath(locale, ROUTES.LIBRARY));
  };
  const leaveNow = useEffectEvent(leave);
  useEffect(() => {
    if (exit) leaveNow(exit);
  }, [exit]);
  useOnScreenRefocus(() => {
    if (exit) leave(exit);
  });
  return (
    <KeyboardAvoidingView
      behavior={screenKeyboardBehavior()}
      style={[styles.page, { backgroundColor: colors.background }]}
    >
      <CollectionCreateFlow
        locale={locale}
        topInset={topInset}
        host="page"
        onCreated={setExit}
        onCancel={() => setExit('back')}
      />
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  loading: { paddingHorizontal: Spacing.three },
});

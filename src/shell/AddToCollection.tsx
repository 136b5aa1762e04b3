import { useEffect, useEffectEvent } from 'react';

import { errorMessage } from '../core/errors';
import { useRead } from '../core/state/useRead';
import { useToast } from '../design/toast/ToastProvider';
import type { AddToCollectionProps } from '../titles/actions/addToCollection';
import { fetchScreens } from './screens/areas';

/** The sheet that files a title. In a browser its script comes with the first opening. */
export function AddToCollection(props: AddToCollectionProps) {
  const { visible, locale, onClose } = props;
  const toast = useToast();
  const read = useRead('collections', () => fetchScreens('collections'));

  const failed = visible && read.phase === 'error';
  const giveUp = useEffectEvent(() => {
    toast.show(errorMessage(read.error, locale), { tone: 'error' });
    onClose();
    read.retry();
  });
  useEffect(() => {
    if (failed) giveUp();
  }, [failed]);

  if (read.phase !== 'ready') return null;
  const { AddToCollectionSheet } = read.value;
  return <AddToCollectionSheet {...props} />;
}

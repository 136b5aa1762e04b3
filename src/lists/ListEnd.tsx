import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useStore, type Store } from '../core/state/store';
import { Afterwards } from '../design/Afterwards';
import { BoneStillContext } from '../design/bones';
import { GhostRegion, ListGhost } from '../design/ghosts';
import type { LocaleCode } from '../i18n/locales';
import type { ListPlace } from './listScroll';

export type ListEndProps = {
  loadingMore?: boolean;
  footerGhost?: ReactNode;
  /** Not given means not known, which is neither. */
  exhausted?: boolean;
  end?: ReactNode;
  footer?: ReactNode;
  empty?: ReactNode;
};

type Surroundings = {
  locale: LocaleCode;
  testID: string;
  gap: number;
  place: Store<ListPlace>;
  isEmpty: boolean;
  /** Somebody reads the next page when the end comes near. */
  readsOn: boolean;
};

/** What stands below the last row: a page that is on its way, the end, or word that there is nothing. */
export function ListEnd({
  locale,
  testID,
  gap,
  place,
  isEmpty,
  readsOn,
  loadingMore = false,
  footerGhost,
  exhausted,
  end,
  footer,
  empty,
}: ListEndProps & Surroundings) {
  const expectsMore = loadingMore || (!isEmpty && exhausted === false && readsOn && !footer);
  const ghosts = (
    <NextPageGhosts locale={locale} testID={`${testID}-loading-more`} place={place}>
      {footerGhost ?? <ListGhost rows={3} />}
    </NextPageGhosts>
  );
  const content = (
    <>
      {footer}
      {expectsMore && (isEmpty ? ghosts : <Afterwards>{ghosts}</Afterwards>)}
      {!expectsMore && exhausted === true && end}
    </>
  );

  if (!isEmpty || !empty) {
    return (
      <View testID={`${testID}-footer`} style={{ marginTop: gap }}>
        {content}
      </View>
    );
  }
  return (
    <>
      <View testID={`${testID}-empty`} style={{ marginTop: gap }}>
        {empty}
      </View>
      {exhausted === false && content}
    </>
  );
}

/** They shine only while they can be seen soon. */
function NextPageGhosts({
  locale,
  testID,
  place,
  children,
}: Pick<Surroundings, 'locale' | 'testID' | 'place'> & { children: ReactNode }) {
  const { nearEnd } = useStore(place);
  return (
    <BoneStillContext value={!nearEnd}>
      <GhostRegion locale={locale} testID={testID}>
        {children}
      </GhostRegion>
    </BoneStillContext>
  );
}

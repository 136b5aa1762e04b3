/** What staff or an automatic check decided about a member, and what they told them. */
export type Decision = {
  actionKind: 'HIDE' | 'REMOVE' | 'SANCTION' | 'SCOPE_BAN' | 'WARN';
  /**
   * Can be absent even for `HIDE`, as in the Chinese entry, so the wording shown to the member
   * must work without it.
   */
  targetKind?: 'POST' | 'REPLY' | 'LIST' | 'LIST_COMMENT';
  /**
   * Exists only in the language it was written in; there are no translations to choose from.
   */
  message: string;
  /**
   * The tag of the message, region included where it has one, as in `pt-BR`. It goes beyond the
   * languages of the posts, hence a plain string.
   */
  language: string;
  /**
   * Text, not a decimal number. The automated decisions here name none.
   */
  clause?: string;
  automated?: boolean;
  /**
   * `both` means withdrawn and overturned, so a check for `withdrawn` alone misses it.
   */
  outcome?: 'withdrawn' | 'overturned' | 'both';
};

/** The newest first. */
export const DECISIONS: Decision[] = [
  {
    actionKind: 'SANCTION',
    message:
      'You posted the same link eleven times in one evening, after two warnings. You can write in the community again in a week.',
    language: 'en',
    clause: '4.2',
  },
  {
    actionKind: 'REMOVE',
    targetKind: 'REPLY',
    message: 'The reply gave away who the murderer is, in a thread about the first episode.',
    language: 'en',
    clause: '3.1',
  },
  {
    actionKind: 'HIDE',
    targetKind: 'POST',
    message: 'Der Beitrag bestand nur aus einem Link. Ein Mensch sieht ihn sich noch an.',
    language: 'de',
    automated: true,
  },
  {
    actionKind: 'WARN',
    message: 'Please stay friendly when somebody likes a film that you don’t like.',
    language: 'en',
    clause: '1.1',
    outcome: 'withdrawn',
  },
  {
    actionKind: 'REMOVE',
    targetKind: 'LIST',
    message: 'كان وصف القائمة إعلانًا لمتجر.',
    language: 'ar',
    clause: '4.1',
    outcome: 'both',
  },
  {
    actionKind: 'SCOPE_BAN',
    message: 'You can read this discussion, but no longer write in it.',
    language: 'en',
    clause: '1.3',
    outcome: 'overturned',
  },
  {
    actionKind: 'HIDE',
    targetKind: 'LIST_COMMENT',
    message: 'O comentário tinha um número de telefone.',
    language: 'pt-BR',
    automated: true,
    outcome: 'withdrawn',
  },
  {
    actionKind: 'HIDE',
    message: '這則內容正在等待審核。',
    language: 'zh-TW',
    automated: true,
  },
  {
    actionKind: 'REMOVE',
    targetKind: 'POST',
    message: 'This was an advertisement.',
    language: 'en-GB',
    clause: '4.1',
  },
];

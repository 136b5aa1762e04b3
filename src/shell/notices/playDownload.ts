import { createStore, useStore } from '../../core/state/store';
import type { NoticeProgressSource } from '../../design/noticeContext';

/** How much of a store update has been downloaded, from 0 to 1; null while nobody knows. */
const downloaded = createStore<number | null>(null);

export function recordPlayDownload(bytesDownloaded: number, totalBytesToDownload: number): void {
  downloaded.set(
    totalBytesToDownload > 0 ? Math.min(1, Math.max(0, bytesDownloaded / totalBytesToDownload)) : null,
  );
}

export function usePlayDownloadProgress(): number | null {
  return useStore(downloaded);
}

export const PLAY_DOWNLOAD_PROGRESS: NoticeProgressSource = { useValue: usePlayDownloadProgress };

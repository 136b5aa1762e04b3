import { showPhoneDialog } from './dialog';
import { phone } from './phone';

const STEP_MS = 800;
const DOWNLOAD_BYTES = 24_000_000;

let installStatus = 'unknown';

function install() {
  installStatus = 'unknown';
  phone.set({ storeUpdate: null });
  window.location.reload();
}

function report(status: string, bytesDownloaded: number) {
  installStatus = status;
  phone.signal('onStoreInstallState', {
    installStatus,
    bytesDownloaded,
    totalBytesToDownload: DOWNLOAD_BYTES,
    installErrorCode: 0,
  });
}

/** The store's update flows, for the update that the phone was given. */
export const storeUpdates = {
  async check() {
    const { hasStore, storeUpdate } = phone.get();
    if (!hasStore || !storeUpdate) return undefined;
    return {
      available: true,
      availableVersionCode: storeUpdate.versionCode,
      updatePriority: storeUpdate.priority,
      clientVersionStalenessDays: storeUpdate.stalenessDays,
      installStatus,
      immediateAllowed: true,
      flexibleAllowed: true,
    };
  },
  start(flow: 'immediate' | 'flexible'): Promise<string> {
    return new Promise((resolve) => {
      showPhoneDialog({
        testId: 'phone-store-update',
        title: 'Update this app?',
        text: 'The store offers a newer version.',
        buttons: [
          { label: 'No thanks', testId: 'phone-store-update-decline', onPress: () => resolve('canceled') },
          {
            label: 'Update',
            testId: 'phone-store-update-accept',
            onPress() {
              resolve('ok');
              if (flow === 'immediate') return install();
              report('pending', 0);
              setTimeout(report, STEP_MS, 'downloading', DOWNLOAD_BYTES / 2);
              setTimeout(report, 2 * STEP_MS, 'downloaded', DOWNLOAD_BYTES);
            },
          },
        ],
        onDismiss: () => resolve('canceled'),
      });
    });
  },
  async complete() {
    if (installStatus !== 'downloaded') return false;
    // The answer has to arrive before the app goes.
    setTimeout(install);
    return true;
  },
};

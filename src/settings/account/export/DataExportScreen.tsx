import { useState } from 'react';

import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import {
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../../chrome/settings/settingsPage';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { ApiError, rateLimitWait } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { useToast } from '../../../design/toast/ToastProvider';
import { announce } from '../../../device/accessibility';
import { pickFolder, shareDocument } from '../../../device/documents';
import { PrimaryButton } from '../../../forms/buttons';
import { FormError } from '../../../forms/formTexts';
import { useRateLimit } from '../../../forms/useRateLimit';
import { useWrite } from '../../../forms/useWrite';
import { t } from '../../../i18n/translate';
import { DATA_EXPORT_ITEMS, fetchDataExport } from './dataExport';
import { DataExportGhost } from './DataExportGhost';

const LOG = 'DataExport';

/** Lets members take their data along: into a folder of theirs, or to another app. */
export function DataExportScreen({ locale, topInset }: SettingsScreenProps) {
  const { app } = useTheme();
  const toast = useToast();
  const limit = useRateLimit();
  const [problem, setProblem] = useState<unknown>(null);
  const line = (name: string, values?: Record<string, number>) =>
    t(locale, `settings.dataExport.${name}`, values);

  const save = async () => {
    const folder = await pickFolder();
    if (!folder) return logger.warn(LOG, 'folder picker closed');
    folder.save(await fetchDataExport(app, locale));
    toast.show(line('success'), { tone: 'success' });
    announce(line('success'));
  };
  const share = async () =>
    shareDocument(await fetchDataExport(app, locale), { title: line('title'), appleType: 'public.json' });

  const run = useWrite(
    t(locale, 'settings.dataExport.title'),
    (mode: 'save' | 'share') => (mode === 'save' ? save() : share()),
    {
      warning: { namespace: LOG, message: 'export failed' },
      onFailed(failure) {
        const seconds = rateLimitWait(failure);
        if (seconds !== null) {
          limit.setRateLimited(seconds);
          announce(line('rateLimited', { seconds }));
        } else {
          setProblem(failure instanceof ApiError ? failure : line('error'));
        }
      },
    },
  );
  const start = (mode: 'save' | 'share') => {
    setProblem(null);
    run.run(mode);
  };
  const mode = run.running?.[0];
  const isOff = run.busy || limit.isRateLimited;

  return (
    <SettingsScroll
      title={line('title')}
      description={line('description')}
      topInset={topInset}
      testID="settings-data-export"
    >
      <Card>
        <CardTitle>{line('whatIncluded')}</CardTitle>
        {DATA_EXPORT_ITEMS.map((item) => (
          <Meta key={item}>{`• ${line(`items.${item}`)}`}</Meta>
        ))}
        <Meta>{line('notIncluded')}</Meta>
      </Card>
      <FormError message={problem} />
      {limit.isRateLimited && (
        <Meta tone="danger" testID="data-export-rate-limited">
          {line('rateLimited', { seconds: limit.retryAfter })}
        </Meta>
      )}
      <PrimaryButton
        label={line(mode === 'save' ? 'downloading' : 'downloadButton')}
        onPress={() => start('save')}
        busy={mode === 'save'}
        disabled={isOff}
        testID="data-export-run"
      />
      <SmallButton
        label={line(mode === 'share' ? 'downloading' : 'shareFile')}
        onPress={() => start('share')}
        busy={mode === 'share'}
        disabled={isOff}
        testID="data-export-share"
      />
    </SettingsScroll>
  );
}

DataExportScreen.routeGhost = settingsRouteGhost(
  'settings.dataExport.title',
  'settings.dataExport.description',
  () => [<DataExportGhost key="ghost" />],
);

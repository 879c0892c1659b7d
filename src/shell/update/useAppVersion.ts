import {useEffect, useEffectEvent} from 'react';
import {useFetchingReducer} from '#/core/hooks/useFetchingReducer';
import {device} from '#/platform/device';
import {
  fetchVersionDocument,
  getStoreLink,
  isOlderVersion,
  type VersionDocument,
} from './versionDocument';

interface AppVersion {
  /** Null while the minimum version is loading. */
  updateRequired: boolean | null;
  appLink: string | null;
}

/** Returns whether the player must update the app. If the request fails, no update is required. */
export function useAppVersion(): AppVersion {
  const [{data, hasError}, setLoading, setSuccess, setFailure] =
    useFetchingReducer<VersionDocument | null>(null);
  const loadVersionDocument = useEffectEvent(() => {
    setLoading();
    fetchVersionDocument().then(setSuccess, setFailure);
  });
  useEffect(() => loadVersionDocument(), []);

  if (hasError) return {updateRequired: false, appLink: null};
  if (!data) return {updateRequired: null, appLink: null};
  const {appVersion, platform} = device;
  return {
    updateRequired: appVersion !== '' && isOlderVersion(appVersion, data.minimumVersion),
    appLink: getStoreLink(data, platform),
  };
}

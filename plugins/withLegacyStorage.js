const { withAndroidManifest, AndroidConfig } = require('expo/config-plugins');

/** Android 10 lets nobody write into the Download folder otherwise; later versions ignore it. */
module.exports = (config) =>
  withAndroidManifest(config, (result) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(result.modResults);
    application.$['android:requestLegacyExternalStorage'] = 'true';
    return result;
  });

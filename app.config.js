// The web application's host: links to it open the application on a phone.
const webHost = process.env.EXPO_PUBLIC_WEB_HOST || 'app.orvanta.example';

module.exports = {
  name: 'orvanta',
  slug: 'orvanta',
  scheme: 'orvanta',
  version: '12.3.0',
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  experiments: { reactCompiler: true },
  web: { bundler: 'metro', output: 'single' },
  android: {
    package: 'in.orvanta.app',
    versionCode: 101,
    permissions: ['POST_NOTIFICATIONS', 'VIBRATE'],
    blockedPermissions: [
      'android.permission.RECORD_AUDIO',
      'android.permission.SCHEDULE_EXACT_ALARM',
      'android.permission.ACCESS_NOTIFICATION_POLICY',
    ],
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        data: [{ scheme: 'https', host: webHost, pathPrefix: '/' }],
        category: ['BROWSABLE', 'DEFAULT'],
      },
    ],
  },
};

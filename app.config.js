// The web application's host: links to it open the application on a phone.
const webHost = process.env.EXPO_PUBLIC_WEB_HOST || 'app.orvanta.example';

const addresses = Object.entries(process.env).flatMap(([name, value]) => (/^EXPO_PUBLIC_.*_URL$/.test(name) ? value : []));

const logoPurple = '#60096A';
// The application takes pictures and plays sounds, but never records any.
const withoutMicrophone = { microphonePermission: false };
const face = (name) => `@expo-google-fonts/poppins/${name}/Poppins_${name}.ttf`;

module.exports = {
  name: 'orvanta',
  slug: 'orvanta',
  scheme: 'orvanta',
  version: '12.3.0',
  orientation: 'portrait',
  icon: './src/assets/app/icon.png',
  experiments: { reactCompiler: true },
  web: { bundler: 'metro', output: 'single', favicon: './src/assets/app/favicon.png' },
  android: {
    package: 'com.orvanta',
    versionCode: 101,
    adaptiveIcon: { foregroundImage: './src/assets/app/iconForeground.png', backgroundColor: logoPurple },
    // The push service's account file. Without it the application runs, but gets no push messages.
    googleServicesFile: process.env.GOOGLE_SERVICES_FILE,
    // A copy on a second phone would pass for the first one.
    allowBackup: false,
    permissions: ['POST_NOTIFICATIONS', 'VIBRATE'],
    blockedPermissions: [
      'android.permission.RECORD_AUDIO',
      'android.permission.SCHEDULE_EXACT_ALARM',
      'android.permission.ACCESS_NOTIFICATION_POLICY',
      'android.permission.SYSTEM_ALERT_WINDOW',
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
  plugins: [
    // Its rules hold where `allowBackup` does not count: when Android 12 or later moves everything to a new phone.
    'expo-secure-store',
    ['expo-splash-screen', { image: './src/assets/app/splash.png', imageWidth: 120, backgroundColor: '#FFFFFF' }],
    ['expo-font', { fonts: ['400Regular', '500Medium', '600SemiBold', '700Bold'].map(face) }],
    ['expo-camera', { ...withoutMicrophone, recordAudioAndroid: false }],
    ['expo-image-picker', withoutMicrophone],
    ['expo-audio', { ...withoutMicrophone, enableBackgroundPlayback: false }],
    ['expo-notifications', { icon: './src/assets/app/notification.png', color: logoPurple }],
    // Otherwise a built application reaches only servers with https, so never one in the same room.
    ['expo-build-properties', { android: { usesCleartextTraffic: addresses.some((url) => /^http:/i.test(url)) } }],
    // Android hides other applications from one that does not name them.
    ['react-native-share', { android: ['com.whatsapp', 'com.whatsapp.w4b', 'com.instagram.android', 'com.facebook.katana'] }],
    './plugins/withLegacyStorage',
    './plugins/withMendedPackages',
  ],
};

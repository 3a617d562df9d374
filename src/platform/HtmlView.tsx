import { View } from 'react-native';

import { webPrefix } from '@/api/config';

export type HtmlViewProps = {
  /** A whole page as text. */
  html?: string;
  /** Or the address of a page that is made to stand in others, such as a video's player. */
  address?: string;
  /** Any touch of the page. */
  onTouch?: () => void;
};

const framed = (address: string) => `<!doctype html><meta name="viewport" content="width=device-width">
<style>body{margin:0;background:#000}iframe{border:0;width:100vw;height:100vh}</style>
<iframe src="${address.replace(/"/g, '%22')}" allow="autoplay; encrypted-media; fullscreen" allowfullscreen></iframe>`;

/** Shows a page inside the application. */
export function HtmlView({ html, address, onTouch }: HtmlViewProps) {
  // Loaded with the first page that is shown, not with the application.
  const { WebView } = require('react-native-webview') as typeof import('react-native-webview');
  return (
    <View style={{ flex: 1 }} onTouchStart={onTouch}>
      <WebView
        // Players refuse pages that do not say where they are.
        source={{ html: address ? framed(address) : (html ?? ''), baseUrl: address ? webPrefix : undefined }}
        originWhitelist={['*']}
        scalesPageToFit
        // A preview is as it will be printed, whatever the phone's own text size.
        textZoom={100}
        setSupportMultipleWindows={false}
        mediaPlaybackRequiresUserAction={!address?.includes('autoplay=1')}
        allowsFullscreenVideo
      />
    </View>
  );
}

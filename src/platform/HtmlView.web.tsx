import { useEffect, useEffectEvent, useRef } from 'react';

import type { HtmlViewProps } from './HtmlView';

/** Shows a page inside the application. */
export function HtmlView({ html, address, onTouch }: HtmlViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const touch = useEffectEvent(() => onTouch?.());
  useEffect(() => {
    // A frame keeps its touches to itself; that it took the focus is all the page around it learns.
    const noticeFocus = () => {
      if (frame.current && document.activeElement === frame.current) touch();
    };
    window.addEventListener('blur', noticeFocus);
    return () => window.removeEventListener('blur', noticeFocus);
  }, []);
  const style = { border: 0, width: '100%', height: '100%' };
  return address ? (
    <iframe ref={frame} title="Video" src={address} allow="autoplay; encrypted-media; fullscreen" style={style} />
  ) : (
    // A page given as text is not ours: it may run, but not reach the application or its stored records. Each text has
    // a frame of its own, or the browser's back button would first go through the texts before.
    <iframe key={html} ref={frame} title="Page" srcDoc={html} sandbox="allow-scripts allow-popups" style={style} />
  );
}

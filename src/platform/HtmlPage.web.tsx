import {useEffect, useRef} from 'react';
import type {HtmlPageProps} from './HtmlPage';

const POST_TO_APP = '<script>window.postToApp = text => parent.postMessage(text, "*");</script>';

/** Shows the page in a frame that can only run scripts and send messages to the app. */
export function HtmlPage({html, onMessage}: HtmlPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const handleMessage = ({source, data}: MessageEvent) => {
      if (source === frame.current?.contentWindow && typeof data === 'string') onMessage(data);
    };
    window.addEventListener('message', handleMessage);
    return () => window.removeEventListener('message', handleMessage);
  }, [onMessage]);
  return (
    <iframe
      ref={frame}
      title="ZELVAN"
      srcDoc={POST_TO_APP + html}
      sandbox="allow-scripts"
      style={{border: 0, flex: 1}}
    />
  );
}

/** Converts a string to a JavaScript literal that can't close its `<script>` element. */
const toScriptLiteral = (value: string): string => JSON.stringify(value).replaceAll('<', '\\u003c');

const MAX_RETRY_DELAY_MS = 15_000;

/** Creates the HTML page that shows the captcha and sends its token to the app. */
export function createCaptchaPage({script, siteKey}: {script: string; siteKey: string}): string {
  const address = new URL(script);
  address.searchParams.set('onload', 'showCaptcha');
  return `<!doctype html>
<html>
  <head>
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <style>body {display: grid; place-items: center; min-height: 90vh; margin: 0}</style>
  </head>
  <body>
    <div id="myWidget"></div>
    <script>
      function showCaptcha() {
        turnstile.render('#myWidget', {
          sitekey: ${toScriptLiteral(siteKey)},
          callback: token => window.postToApp(token),
        });
      }
      // Retry after a network error, because the page would otherwise stay empty.
      function loadCaptcha(pause) {
        const script = document.createElement('script');
        script.src = ${toScriptLiteral(address.href)};
        script.onerror = () => setTimeout(loadCaptcha, pause, Math.min(2 * pause, ${MAX_RETRY_DELAY_MS}));
        document.head.append(script);
      }
      loadCaptcha(1000);
    </script>
  </body>
</html>`;
}

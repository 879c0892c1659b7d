/** A value as a script literal that can't end the script it stands in. */
const literal = (value: string): string => JSON.stringify(value).replaceAll('<', '\\u003c');

/** The page that shows the captcha widget and hands its token to the app. */
export function captchaPage({script, siteKey}: {script: string; siteKey: string}): string {
  const address = new URL(script);
  address.searchParams.set('onload', 'showCaptcha');
  return `<!doctype html>
<html>
  <head>
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <style>body {display: grid; place-items: center; min-height: 90vh; margin: 0}</style>
    <script>
      function showCaptcha() {
        turnstile.render('#myWidget', {
          sitekey: ${literal(siteKey)},
          callback: token => window.postToApp(token),
        });
      }
    </script>
    <script src="${address.href.replaceAll('&', '&amp;')}" async defer></script>
  </head>
  <body><div id="myWidget"></div></body>
</html>`;
}

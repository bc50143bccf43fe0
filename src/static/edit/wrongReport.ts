import { readHosts } from '@phone/settings/hosts';

window.onerror = (message, address, line, column, error) => {
  console.log(['出错了!', message, address, line, column, error].join('\n'));
};

window.addEventListener(
  'error',
  (event) => {
    console.log('出错了', event);
    const { message, stack } = (event.error ?? {}) as Partial<Error>;
    const url = window.location.href.replace(/([?&])key=[^&#]*/gi, '$1'); // a session key is for no log
    const body = JSON.stringify({ message, stack, navigator: navigator.userAgent, url });
    const headers = { 'Content-Type': 'application/json' };
    fetch(`${readHosts().errorHost}files/wrong/insert`, { method: 'POST', headers, body }).then(
      () => console.log('上传错误日志'),
      (reason: unknown) => console.log(reason),
    );
  },
  true,
);

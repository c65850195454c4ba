// Settings that differ between builds and channels, such as addresses of services. The build copies this file beside its page.
// Add a phone's channel to all four tables: log-in, orders, sharing and statistics each look it up in their own.
Object.assign(window, {
  $appshenhe: 0,
  loginUrl: 'Index/qorToken?callback=callbackJsonp',
  serverUrl: 'Game/getServers',
  // The surveys that phones open. In a browser the page's own openSurvey and openSurveyProperty do that.
  paper1: 'https://survey.example/first?v=4',
  paper2: 'https://survey.example/second?',
  channelDic: { phone: 'Index/checkLogin' },
  rechargeDic: { phone: 'order' },
  // Orders made in a browser; this entry is for every channel without one of its own.
  indentPort: { qoran: 'order' },
  shareDic: { phone: new URL('art/bg/surroundings.webp', location.href).href },
  statisDic: { phone: './' },

  // Ignores messages from the phone until the game puts its own function here.
  sdkCallback() {},
});

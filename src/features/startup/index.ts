export { PrivacyPolicyModule } from './consentModule';
export { LoadingModule } from './loadingModule';
export { LoginModule } from './loginModule';
export { LoginNotifyModule } from './noticesModule';
export { SDKModule } from './sdkModule';
export { ServerModule } from './serverModule';
export { StartModule } from './startModule';

// Holds both files of every module against the module's interface: elsewhere tsc sees only the Android file.
// One line a module: Both<import('./device/types').DeviceModule, typeof import('./device'), typeof import('./device/index.web')>

export type Both<T, _A extends T, _B extends T> = T;

export type Modules = [
  Both<import('./device/types').DeviceModule, typeof import('./device'), typeof import('./device/index.web')>,
  Both<import('./navigation/types').NavigationModule, typeof import('./navigation'), typeof import('./navigation')>,
  Both<import('./alert/types').AlertModule, typeof import('./alert'), typeof import('./alert/index.web')>,
  Both<import('./text/types').TextModule, typeof import('./text'), typeof import('./text/index.web')>,
  Both<import('./icons/types').IconsModule, typeof import('./icons'), typeof import('./icons/index.web')>,
  Both<import('./http/types').HttpModule, typeof import('./http'), typeof import('./http/index.web')>,
  Both<
    import('./websocket/types').WebsocketModule,
    typeof import('./websocket'),
    typeof import('./websocket/index.web')
  >,
  Both<import('./storage/types').StorageModule, typeof import('./storage'), typeof import('./storage/index.web')>,
  Both<
    import('./connectivity/types').ConnectivityModule,
    typeof import('./connectivity'),
    typeof import('./connectivity/index.web')
  >,
  Both<import('./linking/types').LinkingModule, typeof import('./linking'), typeof import('./linking/index.web')>,
  Both<
    import('./backButton/types').BackButtonModule,
    typeof import('./backButton'),
    typeof import('./backButton/index.web')
  >,
  Both<import('./svg/types').SvgModule, typeof import('./svg'), typeof import('./svg/index.web')>,
  Both<import('./touch/types').TouchModule, typeof import('./touch'), typeof import('./touch/index.web')>,
  Both<import('./lists/types').ListsModule, typeof import('./lists'), typeof import('./lists/index.web')>,
  Both<
    import('./managedConfig/types').ManagedConfigModule,
    typeof import('./managedConfig'),
    typeof import('./managedConfig/index.web')
  >,
  Both<import('./push/types').PushModule, typeof import('./push'), typeof import('./push/index.web')>,
  Both<
    import('./hotUpdate/types').HotUpdateModule,
    typeof import('./hotUpdate'),
    typeof import('./hotUpdate/index.web')
  >,
  Both<import('./files/types').FilesModule, typeof import('./files'), typeof import('./files/index.web')>,
  Both<import('./reports/types').ReportsModule, typeof import('./reports'), typeof import('./reports')>,
  Both<import('./image/types').ImageModule, typeof import('./image'), typeof import('./image/index.web')>,
  Both<import('./keyboard/types').KeyboardModule, typeof import('./keyboard'), typeof import('./keyboard/index.web')>,
  Both<import('./webView/types').WebViewModule, typeof import('./webView'), typeof import('./webView/index.web')>,
  Both<import('./sharing/types').SharingModule, typeof import('./sharing'), typeof import('./sharing/index.web')>,
  Both<
    import('./widgets/types').VectorAnimationModule,
    typeof import('./widgets/VectorAnimation'),
    typeof import('./widgets/VectorAnimation.web')
  >,
  Both<import('./pickers/types').PickersModule, typeof import('./pickers'), typeof import('./pickers/index.web')>,
  Both<
    import('./socialSignIn/types').SocialSignInModule,
    typeof import('./socialSignIn'),
    typeof import('./socialSignIn/index.web')
  >,
  Both<
    import('./customKeyboards/types').CustomKeyboardsModule,
    typeof import('./customKeyboards'),
    typeof import('./customKeyboards')
  >,
  Both<import('./media/types').MediaModule, typeof import('./media'), typeof import('./media/index.web')>,
  Both<
    import('./notificationPreferences/types').NotificationPreferencesModule,
    typeof import('./notificationPreferences'),
    typeof import('./notificationPreferences/index.web')
  >,
  Both<
    import('./shareTarget/types').ShareTargetModule,
    typeof import('./shareTarget'),
    typeof import('./shareTarget/index.web')
  >,
];

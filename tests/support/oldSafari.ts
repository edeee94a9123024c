import type { BrowserContext } from 'playwright-core'

/**
 * What a page of the oldest Safari that we support does not have, though types know it. To bring this up to date, take the
 * package @mdn/browser-compat-data and list all whose `support.safari_ios` names a later version than the README does.
 */
const missing = {
  AbortSignal: 'any',
  Animation: 'overallProgress',
  AnimationTimeline: 'duration',
  ArrayBuffer: 'detached transfer transferToFixedLength',
  Atomics: 'pause',
  AudioContext: 'outputLatency',
  Blob: 'bytes',
  CSS: 'cap highlights rcap rch rex ric',
  CSSContainerRule: 'containerName containerQuery',
  CSSImportRule: 'supportsText',
  CSSKeyframesRule: 'length',
  ClipboardItem: 'supports',
  CustomElementRegistry: 'getName initialize',
  DataView: 'getFloat16 setFloat16',
  Date: 'toTemporalInstant',
  DeviceOrientationEvent: 'absolute',
  Document:
    'activeViewTransition caretPositionFromPoint exitPointerLock fragmentDirective parseHTMLUnsafe startViewTransition',
  Element: 'currentCSSZoom customElementRegistry getHTML requestPointerLock setHTMLUnsafe',
  ElementInternals: 'states',
  Error: 'isError',
  FileSystemFileHandle: 'createWritable',
  HTMLButtonElement: 'command commandForElement',
  HTMLDetailsElement: 'name',
  HTMLDialogElement: 'closedBy requestClose',
  HTMLElement: 'hidePopover popover showPopover togglePopover writingSuggestions',
  HTMLImageElement: 'fetchPriority',
  HTMLInputElement: 'webkitdirectory',
  HTMLLinkElement: 'blocking fetchPriority imageSizes imageSrcset',
  HTMLMediaElement: 'setSinkId sinkId',
  HTMLScriptElement: 'blocking fetchPriority',
  HTMLSelectElement: 'showPicker',
  HTMLStyleElement: 'blocking',
  HTMLTemplateElement:
    'shadowRootClonable shadowRootCustomElementRegistry shadowRootDelegatesFocus shadowRootSerializable',
  Headers: 'getSetCookie',
  InputDeviceInfo: 'getCapabilities',
  IntersectionObserver: 'scrollMargin',
  Iterator:
    'concat drop every filter find flatMap forEach from includes join map reduce some take toArray zip zipKeyed',
  Map: 'getOrInsert getOrInsertComputed groupBy',
  Math: 'f16round',
  MediaDevices: 'getDisplayMedia',
  MediaSession: 'setCameraActive setMicrophoneActive',
  MediaSource: 'canConstructInDedicatedWorker',
  MouseEvent: 'movementX movementY',
  Navigator: 'doNotTrack login requestMIDIAccess vibrate wakeLock',
  Object: 'groupBy',
  Performance: 'eventCounts interactionCount',
  PerformanceResourceTiming: 'responseStatus',
  PointerEvent: 'altitudeAngle azimuthAngle getCoalescedEvents getPredictedEvents persistentDeviceId',
  PopStateEvent: 'hasUAVisualTransition',
  Promise: 'try withResolvers',
  ReadableStream: 'values',
  RegExp: 'escape unicodeSets',
  ResizeObserverEntry: 'devicePixelContentBoxSize',
  Response: 'json',
  SVGAElement: 'download hreflang ping referrerPolicy type',
  SVGImageElement: 'crossOrigin',
  ScreenOrientation: 'lock unlock',
  Selection: 'direction getComposedRanges removeRange',
  ServiceWorkerRegistration: 'cookies',
  Set: 'difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union',
  ShadowRoot: 'clonable getHTML serializable setHTMLUnsafe',
  StorageManager: 'estimate',
  Symbol: 'asyncDispose dispose',
  // the tests' own sockets need `URL.parse`, which lint forbids to the application
  URL: 'canParse',
  URLSearchParams: 'size',
  Uint8Array: 'fromBase64 fromHex setFromBase64 setFromHex toBase64 toHex',
  WeakMap: 'getOrInsert getOrInsertComputed',
  Window:
    'AsyncDisposableStack AudioDecoder CookieStore DisposableStack Float16Array Highlight LargestContentfulPaint ' +
    'Notification PerformanceEventTiming Sanitizer ScrollTimeline SuppressedError TaskController Temporal URLPattern ' +
    'ViewTimeline WakeLock cancelIdleCallback cookieStore navigation requestIdleCallback scheduler',
}

/** Takes all that from the pages of a browser, so that whoever relies on it notices here and not on an old phone. */
export const becomeOldSafari = (browser: BrowserContext): Promise<unknown> =>
  browser.addInitScript((missing: Record<string, string>) => {
    for (const [owner, names] of Object.entries(missing)) {
      const object = (owner === 'Window' ? window : Reflect.get(window, owner)) as { prototype?: object } | undefined
      if (!object) continue
      // a name may stand for two things: old Safari has the `json()` of a response, but not `Response.json()`
      for (const name of names.split(' '))
        Reflect.deleteProperty(Object.hasOwn(object, name) ? object : (object.prototype ?? object), name)
    }
  }, missing)

// PixiJS asks for the browser's name while it loads; older Node versions have none.
if (typeof navigator === 'undefined') Object.defineProperty(globalThis, 'navigator', { value: { userAgent: '' } });

/** Stands in for the video platform's player and watch page. */
export const VIDEO_PAGE = `<!doctype html><html lang="en"><title>Video</title><link rel="icon" href="data:,">
<body style="margin:0;height:100vh;display:grid;place-content:center;text-align:center;font:14px sans-serif;background:#0a0a0a;color:#fff">
<p style="margin:0 24px">The local broker has no video.<br>Set the three "video" addresses in brands.json to a video platform.`;

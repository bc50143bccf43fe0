// Loaded before each command's own file: an older Node can't even read those, and would answer with a stack trace.
'use strict';
var parts = process.versions.node.split('.').map(Number);
if (parts[0] < 20 || (parts[0] === 20 && parts[1] < 19)) {
  console.error(
    'This needs Node 20.19 or newer, and runs on ' + process.versions.node + ': install a newer one from nodejs.org.',
  );
  process.exit(1);
}

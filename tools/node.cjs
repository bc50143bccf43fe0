// Loaded before each command's own file: an older Node can't read those, and would answer with a stack trace.
const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(
    `This needs Node 20.19 or newer, and runs on ${process.versions.node}: install a newer one from nodejs.org.`,
  );
  process.exit(1);
}

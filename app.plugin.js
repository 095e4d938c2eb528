const { withMainActivity } = require('expo/config-plugins');

// What the app needs of its Android activity and no package brings: where it goes, and the code.
const PIECES = [
  ['import android.os.Bundle\n', 'import android.content.Intent\n'],
  [
    'override fun onCreate(savedInstanceState: Bundle?) {\n',
    `    // A window that the system has closed comes back with its first intent. That share, link or notification is done.
    val isAgain = savedInstanceState != null || (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (isAgain) intent = Intent(Intent.ACTION_MAIN)
    makeReadable(intent)
`,
  ],
  [
    'class MainActivity : ReactActivity() {\n',
    `  /** Otherwise a shared text file counts as a text without words, and so does a text in colours. */
  private fun makeReadable(shared: Intent) {
    if (shared.action != Intent.ACTION_SEND || shared.type != "text/plain") return
    val text = shared.getCharSequenceExtra(Intent.EXTRA_TEXT)
    if (text != null) shared.putExtra(Intent.EXTRA_TEXT, text.toString())
    else if (shared.hasExtra(Intent.EXTRA_STREAM)) shared.type = "*/*"
  }

  /** A package asks for a place to save a file and hands on a description of the answer, in which the address is cut. */
  override fun onActivityResult(requestCode: Int, resultCode: Int, data: Intent?) {
    // Other apps may answer with things that cannot be read here.
    runCatching { data?.dataString?.let { data.putExtra("address", it) } }
    super.onActivityResult(requestCode, resultCode, data)
  }

  override fun onNewIntent(intent: Intent) {
    makeReadable(intent)
    super.onNewIntent(intent)
  }

`,
  ],
  [
    'override fun invokeDefaultOnBackPressed() {\n',
    `      // Newer systems would close an app that a notification or a link has opened, with all that is written in it.
      if (moveTaskToBack(true)) return

`,
  ],
];

module.exports = (config) =>
  withMainActivity(config, (project) => {
    for (const [place, code] of PIECES) {
      const { contents } = project.modResults;
      // A project that is there already has it.
      if (contents.includes(code)) continue;
      if (!contents.includes(place)) throw new Error(`The Android activity has no line "${place.trim()}" any more.`);
      project.modResults.contents = contents.replace(place, () => place + code);
    }
    return project;
  });

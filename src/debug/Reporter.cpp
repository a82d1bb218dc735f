/*
 * Keeps at most 60 log lines while it lives, errors marked with an exclamation mark, and drops a
 * line that repeats the one before.
 */
#include "debug/Reporter.h"

#include "debug/LogMenu.h"
#include "platform/base/Log.h"
#include "platform/scenes/Template.h"

DESCRIBE(Reporter)

void Reporter::OnCreated() {
  LogOutput::SetListener([this](const std::string& line, bool isError) {
    constexpr int most = 60;
    const std::string marked = (isError ? "! " : "") + line;
    if (!lines.IsEmpty() && lines.Last() == marked) return;  // others would be pushed out
    if (lines.Count() == most) lines.RemoveAt(0);
    lines.Add(marked);
  });
}

// The listener holds this, so it must not outlive the component.
void Reporter::OnDestroyed() { LogOutput::SetListener({}); }

void Reporter::Show() {
  std::string text;
  for (int i = lines.Count(); i-- > 0;) text += lines[i] + "\n";
  Create<LogMenu>("LogMenu")->Display(text);
}

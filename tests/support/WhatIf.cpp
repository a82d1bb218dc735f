/*
 * Forks the process, lets the child play, and brings its answer back through a pipe. An answer
 * counts only when the child ends by itself with status 0, so one that crashes or is stopped by
 * its alarm gives "". `WhatIf` tries up to three times.
 */
#include "support/WhatIf.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <exception>

#include "platform/base/Files.h"

namespace {

std::string PlayInCopy(const std::function<std::string()>& play) {
  int ends[2];
  if (pipe(ends) != 0) return "";
  const pid_t copy = fork();
  if (copy == 0) {
    alarm(20);
    try {
      const std::string answer = play();
      if (write(ends[1], answer.data(), answer.size()) == ssize_t(answer.size())) _exit(0);
    } catch (const std::exception& problem) {
      std::fprintf(stderr, "%s\n", problem.what());
    }
    // `_exit` skips destructors and exit handlers, which would act on things shared with the
    // parent.
    _exit(1);
  }
  // While the parent held this end open, its `read` would never see the end of the answer.
  close(ends[1]);
  std::string answer;
  char bytes[4096];
  for (ssize_t count; (count = read(ends[0], bytes, sizeof bytes)) > 0;) answer.append(bytes, size_t(count));
  close(ends[0]);
  int status = 0;
  const bool isWhole =
      copy > 0 && waitpid(copy, &status, 0) == copy && WIFEXITED(status) && WEXITSTATUS(status) == 0;
  return isWhole ? answer : "";
}

}  // namespace

// The copy lacks the thread that writes files. Was that just awake, it waits for it in vain: then once more.
std::string WhatIf(const std::function<std::string()>& play) {
  for (int tries = 0; tries < 3; ++tries) {
    Files::WaitForDisk();
    if (const std::string answer = PlayInCopy(play); !answer.empty()) return answer;
  }
  return "";
}

#include "support/WhatIf.h"

#include <sys/wait.h>
#include <unistd.h>

#include "platform/base/Files.h"

std::string WhatIf(const std::function<std::string()>& play) {
  Files::WaitForDisk();  // the copy has no thread for it, and must not find it at work
  int ends[2];
  if (pipe(ends) != 0) return "";
  const pid_t copy = fork();
  if (copy == 0) {
    alarm(60);
    const std::string answer = play();
    const bool isTold = write(ends[1], answer.data(), answer.size()) == ssize_t(answer.size());
    _exit(isTold ? 0 : 1);
  }
  close(ends[1]);
  std::string answer;
  char bytes[4096];
  for (ssize_t count; (count = read(ends[0], bytes, sizeof bytes)) > 0;) answer.append(bytes, size_t(count));
  close(ends[0]);
  int status = 0;
  const bool isWhole =
      copy > 0 && waitpid(copy, &status, 0) == copy && WIFEXITED(status) && !WEXITSTATUS(status);
  return isWhole ? answer : "";
}

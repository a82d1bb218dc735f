#include "platform/base/Files.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "platform/base/List.h"
#include "platform/base/Log.h"

// How a file is replaced, so that a whole one is there whenever the app is killed or the phone goes off:
//   1. the new bytes go to NAME.new, down to the disk,
//   2. their mark is put before the present file's mark in NAME.marks,
//   3. NAME becomes NAME.old, and NAME.new becomes NAME.
// The file itself holds the caller's bytes and nothing else. The marks tell a whole file from one that the
// storage has damaged later, and whether a NAME.new that was left behind is complete. Without marks a file is
// taken as it is, unless there is nothing in it: whoever puts one there by hand deletes them.

namespace {

using Bytes = std::shared_ptr<const std::string>;

// ---------------------------------------------------------------- the disk

using Mark = std::array<char, 17>;  // sixteen digits and a line's end

Mark MarkOf(const std::string& bytes) {
  uint64_t hash = 0xCBF29CE484222325;  // FNV-1a
  for (const char c : bytes) hash = (hash ^ uint8_t(c)) * 0x100000001B3;
  char digits[18];
  std::snprintf(digits, sizeof digits, "%016llx\n", static_cast<unsigned long long>(hash));
  Mark mark;
  std::memcpy(mark.data(), digits, mark.size());
  return mark;
}

struct Marks {
  Mark newest{}, before{};
};

Marks ReadMarks(const std::string& path) {
  Marks marks;
  std::string bytes;
  if (ReadWholeFile(path + ".marks", bytes) && bytes.size() == sizeof marks)
    std::memcpy(&marks, bytes.data(), sizeof marks);
  return marks;
}

// All of the bytes and down to the disk, or false.
bool Put(const std::string& path, const void* bytes, size_t size, int flags) {
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | flags, 0600);
  if (file < 0) return false;
  const char* at = static_cast<const char*>(bytes);
  bool isFine = true;
  while (isFine && size > 0) {
    const ssize_t written = write(file, at, size);
    if (written > 0)
      at += written, size -= size_t(written);
    else
      isFine = written < 0 && errno == EINTR;
  }
  isFine = isFine && fsync(file) == 0;
  const int error = errno;
  close(file);
  if (!isFine) std::remove(path.c_str());
  errno = error;
  return isFine;
}

void SyncFolderOf(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path();
  const int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (descriptor < 0) return;
  fsync(descriptor);
  close(descriptor);
}

bool PutInPlace(const std::string& path) {
  std::rename(path.c_str(), (path + ".old").c_str());  // there may be none yet
  const bool isFine = std::rename((path + ".new").c_str(), path.c_str()) == 0;
  SyncFolderOf(path);
  return isFine;
}

// Finishes what was broken off when the app was killed: a complete NAME.new takes its place.
void Settle(const std::string& path) {
  std::string bytes;
  if (!ReadWholeFile(path + ".new", bytes)) return;
  if (MarkOf(bytes) != ReadMarks(path).newest || !PutInPlace(path)) std::remove((path + ".new").c_str());
}

bool Replace(const std::string& path, const std::string& bytes) {
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  Settle(path);
  const Marks marks = {MarkOf(bytes), ReadMarks(path).newest};
  // The marks are written over the old ones, in one piece: there are always two of them.
  return Put(path + ".new", bytes.data(), bytes.size(), O_TRUNC) &&
         Put(path + ".marks", &marks, sizeof marks, 0) && PutInPlace(path);
}

void Remove(const std::string& path) {
  for (const char* const rest : {".new", ".old", ".marks"}) std::remove((path + rest).c_str());
  std::remove(path.c_str());  // the last one: nothing older ever comes back
  SyncFolderOf(path);
}

// What the storage has damaged may still be of use to somebody: nothing takes its place.
void SetAside(const std::string& path) {
  std::error_code none;
  for (int number = 1;; ++number) {
    const std::string name = path + ".damaged" + std::to_string(number);
    if (std::filesystem::exists(name, none)) continue;
    std::rename(path.c_str(), name.c_str());
    LogError(path + " is damaged: it is now called " + name);
    return;
  }
}

// Storage that fails leaves files without a byte, or with nothing but zeros.
bool IsEmptied(const std::string& bytes) { return bytes.find_first_not_of('\0') == std::string::npos; }

bool ReadNewest(const std::string& path, std::string& bytes) {
  Settle(path);
  const Marks marks = ReadMarks(path);
  const auto isWhole = [&] {
    if (marks.newest == Mark{}) return !IsEmptied(bytes);
    const Mark mark = MarkOf(bytes);
    return mark == marks.newest || mark == marks.before;
  };
  const bool isThere = ReadWholeFile(path, bytes);
  if (isThere && isWhole()) return true;
  std::string present = std::move(bytes);
  const bool isOldWhole =
      ReadWholeFile(path + ".old", bytes) && (!isThere || isWhole() || IsEmptied(present));
  if (isThere && !isOldWhole) {  // neither is known: better than nothing
    LogError(path + " is damaged");
    bytes = std::move(present);
    return true;
  }
  std::error_code none;
  if (std::filesystem::exists(path, none)) SetAside(path);
  if (!isOldWhole) return false;
  const Marks kept = {MarkOf(bytes), MarkOf(bytes)};
  Put(path + ".marks", &kept, sizeof kept, 0);
  return true;
}

// ---------------------------------------------------------------- beside the game

// The versions on their way, and the thread that brings them to the disk. A newer version takes the place of
// one that still waits. What the disk refuses is tried again and again: the phone may be full only for now.
class Carrier {
 public:
  using Time = std::chrono::steady_clock;

  ~Carrier() { Stop(); }

  // Absent bytes delete the file. False when its last version was refused.
  bool Send(const std::string& path, Bytes bytes, Time::duration delay) {
    LogProblems();
    const std::lock_guard lock(mutex);
    if (!thread.joinable()) thread = std::thread([this] { Work(); });
    const auto [at, isNew] = parcels.try_emplace(path);
    Parcel& parcel = at->second;
    const Time::time_point due = Time::now() + delay;
    parcel.bytes = std::move(bytes);
    parcel.due = isNew ? due : std::min(due, parcel.due);
    changed.notify_all();
    return !parcel.isRefused;
  }

  // Whether something is on its way; then `bytes` is that.
  bool Find(const std::string& path, Bytes& bytes) {
    const std::lock_guard lock(mutex);
    const auto parcel = parcels.find(path);
    if (parcel == parcels.end()) return false;
    bytes = parcel->second.bytes;
    return true;
  }

  bool IsRefused() {
    const std::lock_guard lock(mutex);
    return std::any_of(parcels.begin(), parcels.end(),
                       [](const Entry& entry) { return entry.second.isRefused; });
  }

  void Wait() {  // until each has been written or refused
    constexpr Time::time_point atOnce;
    {
      std::unique_lock lock(mutex);
      for (auto& [path, parcel] : parcels) parcel.due = atOnce;
      changed.notify_all();
      changed.wait(lock, [&] { return !Next() || Next()->second.due != atOnce; });
    }
    LogProblems();
  }

  void Stop() {
    if (!thread.joinable()) return;
    Wait();
    {
      const std::lock_guard lock(mutex);
      isStopping = true;
      changed.notify_all();
    }
    thread.join();
    isStopping = false;
    parcels.clear();
  }

 private:
  struct Parcel {
    Bytes bytes;
    Time::time_point due;
    bool isRefused = false;  // when it was last tried
  };
  using Entry = std::map<std::string, Parcel>::value_type;

  void LogProblems() {  // on the game's own thread, and free to write files meanwhile
    List<std::string> found;
    {
      const std::lock_guard lock(mutex);
      std::swap(found, problems);
    }
    for (const std::string& problem : found) LogError(problem);
  }

  Entry* Next() {
    Entry* next = nullptr;
    for (Entry& entry : parcels)
      if (!next || entry.second.due < next->second.due) next = &entry;
    return next;
  }

  void Work() {
    std::unique_lock lock(mutex);
    while (!isStopping) {
      const Entry* const next = Next();
      if (!next) {
        changed.wait(lock);
      } else if (const Time::time_point due = next->second.due; due > Time::now()) {
        changed.wait_until(lock, due);
      } else {
        const auto [path, parcel] = *next;
        lock.unlock();
        if (!parcel.bytes) Remove(path);
        const bool isRefused = parcel.bytes && !Replace(path, *parcel.bytes);
        const std::string error = std::strerror(errno);
        lock.lock();
        if (isRefused && !parcel.isRefused) problems.Add("can't write " + path + ": " + error);
        Parcel& sent = parcels.at(path);
        sent.isRefused = isRefused;
        if (sent.bytes == parcel.bytes) {  // otherwise there is a newer version by now
          if (isRefused)
            sent.due = Time::now() + untilNextTry;
          else
            parcels.erase(path);
        }
        changed.notify_all();
      }
    }
  }

  static constexpr std::chrono::seconds untilNextTry{2};
  std::mutex mutex;
  std::condition_variable changed;
  std::map<std::string, Parcel> parcels;
  List<std::string> problems;
  std::thread thread;
  bool isStopping = false;
};

Carrier& Get() {
  static Carrier carrier;
  return carrier;
}

std::string& OwnFolder() {
  static std::string folder = [] {
    char* const path = SDL_GetPrefPath("", "Brindlemoor");
    std::string own = path ? path : "./";
    SDL_free(path);
    return own;
  }();
  return folder;
}

// Names may come from outside: none of them leads out of the folder. "" for one that would.
std::string PathOf(const std::string& name) {
  if (name.empty() || name[0] == '/' || ("/" + name).find("/.") != std::string::npos ||
      name.find('\0') != std::string::npos) {
    LogError("no file can have the name '" + name + "'");
    return "";
  }
  return OwnFolder() + name;
}

bool Send(const std::string& name, Bytes bytes, std::chrono::milliseconds delay,
          std::string* path = nullptr) {
  const std::string full = PathOf(name);
  if (path) *path = full;
  return !full.empty() && Get().Send(full, std::move(bytes), delay);
}

}  // namespace

bool ReadWholeFile(const std::string& fullPath, std::string& bytes) {
  const std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(fullPath.c_str(), "rb"), &std::fclose);
  bytes.clear();
  if (!file) return false;
  char piece[65536];
  while (const size_t size = std::fread(piece, 1, sizeof piece, file.get())) bytes.append(piece, size);
  return !std::ferror(file.get());
}

bool Files::Exists(const std::string& name) {
  const std::string path = PathOf(name);
  Bytes sent;
  if (path.empty()) return false;
  if (Get().Find(path, sent)) return sent != nullptr;
  Settle(path);
  std::error_code none;  // a name that the disk refuses is no file
  return std::filesystem::is_regular_file(path, none) ||
         std::filesystem::is_regular_file(path + ".old", none);
}

bool Files::Read(const std::string& name, std::string& bytes) {
  const std::string path = PathOf(name);
  Bytes sent;
  bytes.clear();
  if (path.empty()) return false;
  if (Get().Find(path, sent)) {
    if (sent) bytes = *sent;
    return sent != nullptr;
  }
  return ReadNewest(path, bytes);
}

bool Files::Write(const std::string& name, std::string bytes, std::string* path) {
  return Send(name, std::make_shared<std::string>(std::move(bytes)), {}, path);
}

bool Files::WriteSoon(const std::string& name, std::string bytes) {
  return Send(name, std::make_shared<std::string>(std::move(bytes)), std::chrono::seconds(1));
}

bool Files::IsOnDisk(const std::string& name) {
  Bytes sent;
  return !Get().Find(PathOf(name), sent);
}

bool Files::IsDiskFull() { return Get().IsRefused(); }

bool Files::Delete(const std::string& name) {
  if (!Exists(name)) return false;
  Send(name, nullptr, {});
  return true;
}
void Files::WaitForDisk() { Get().Wait(); }

bool Files::LockFolder() {
  using namespace std::chrono;
  static const int lock = open((OwnFolder() + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  const auto patience = steady_clock::now() + seconds(2);  // with one that is just closing
  while (flock(lock, LOCK_EX | LOCK_NB) != 0) {
    if (errno != EWOULDBLOCK) return true;  // a disk that knows no locks keeps nobody from playing
    if (steady_clock::now() > patience) return false;
    std::this_thread::sleep_for(milliseconds(50));
  }
  return true;
}

std::string Files::Folder() { return OwnFolder(); }

void Files::SetFolder(std::string path) {
  Get().Stop();
  if (!path.empty() && path.back() != '/') path += '/';
  OwnFolder() = std::move(path);
}

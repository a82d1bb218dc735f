#pragma once
#include <string>
#include <string_view>

// Whole files in the player's own folder. Writing returns at once: the disk's work is done beside the game,
// into a new file that then takes the old one's place, and the last good one is kept. `WaitForDisk` is for
// the moment the app pauses.
class Files {
 public:
  static bool Exists(const std::string& name);
  // What was written last, also while it is still on its way to the disk. For a damaged file it is the one
  // kept before it; the damaged one stays beside it, as NAME.damaged1.
  static bool Read(const std::string& name, std::string& bytes);
  // `path` gets the file's full path. False when the disk refused this file's last version, or the name can't
  // be a file's; what was refused is tried again.
  static bool Write(const std::string& name, std::string bytes, std::string* path = nullptr);
  // The same for what changes often and may be lost: it is on its way within a second.
  static bool WriteSoon(const std::string& name, std::string bytes);
  static bool IsOnDisk(const std::string& name);  // nothing of it is on its way, nor was it refused
  static bool IsDiskFull();  // or refuses for another reason: what it refused is tried again all the time
  static bool Delete(const std::string& name);
  static void WaitForDisk();
  // As long as this game runs. False when another one has done so: each would write its whole save over what
  // is won in the other.
  static bool LockFolder();
  static std::string Folder();
  static void SetFolder(std::string path);  // tests; otherwise the system's folder for the app's data
};

// What is shipped with the game: scenes, templates, texts, pictures. Read only.
class Assets {
 public:
  static bool Exists(std::string_view path);
  static std::string Read(std::string_view path);  // absent: throws `Gone` with the path
  static std::string Path(std::string_view path);  // its full path; "" when absent
  static std::string Folder();                     // content/; what is baked from it lies elsewhere
};

bool ReadWholeFile(const std::string& fullPath, std::string& bytes);

#pragma once
#include <string>
#include <string_view>

#include "platform/base/List.h"
#include "platform/base/Ref.h"

class ContentPlan;
struct FieldTable;

// Reads the scenes and templates of content/, as people write them. All templates are parsed when the first
// one is asked for, a scene when it is; each is worked out when it is first made. What is wrong in a file is
// an error in the log that names the file, the line and the wrong word; the rest goes on.
class Content {
 public:
  static const ContentPlan* FindTemplate(std::string_view name);  // null when there is none
  static const ContentPlan* FindScene(std::string_view name);
  static bool HasTemplate(std::string_view name);

  // A described record that fills a file of its own ("effects.xml"), written as it would be in a component.
  // Without such a file it keeps its defaults.
  template <class T>
  static Held<T> ReadRecord(const std::string& path) {
    return static_cast<T*>(ReadRecord(path, T::StaticFields()).Get());
  }

  // Another folder of templates besides templates/, named before the first is asked for: development builds
  // have one.
  struct Folder {
    explicit Folder(const char* name);
  };

  static List<std::string> FindMistakes();  // in all there is, a line each

  // ---- for tests: a file that is not on the disk ("templates/Some.xml"), and none at all
  static void AddFile(const std::string& path, std::string text);
  static void Forget();

 private:
  static Held<Kept> ReadRecord(const std::string& path, const FieldTable& type);
};

#pragma once
#include <memory>
#include <string>
#include <string_view>

// Small settings by key. There are two stores that share nothing: `Game` and `Plain`. A value of another
// kind than the one asked for counts as absent; numbers of both kinds are one.
class Preferences {
 public:
  static Preferences& Game();
  static Preferences& Plain();

  bool Has(std::string_view key);
  bool GetBool(std::string_view key, bool otherwise = false);
  int GetInt(std::string_view key, int otherwise = 0);
  float GetFloat(std::string_view key, float otherwise = 0);
  std::string GetString(std::string_view key, std::string otherwise = "");
  void SetBool(std::string_view key, bool value);
  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetString(std::string_view key, std::string value);
  void Delete(std::string_view key);
  void DeleteAll();
  void Save();  // also happens by itself within a second, and when the app pauses

 private:
  explicit Preferences(const char* file) : file(file) {}
  struct Values;
  Values& Get();
  std::string Find(std::string_view key, std::string_view kind);
  void Set(std::string_view key, std::string json);
  void Changed();
  const char* file;
  std::shared_ptr<Values> values;
};

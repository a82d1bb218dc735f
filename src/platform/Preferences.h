#pragma once
#include <string>
#include <string_view>

// Small settings by key. There are two stores that share nothing: `Game` and `Plain`.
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
  explicit Preferences(const char* file);
  struct Values;
  Values& Get();
  const char* file;
  Values* values = nullptr;
};

/*
 * Keeps settings as pieces of JSON text in a map, so that a getter picks an entry by its first
 * character and parses it only when asked. All access goes through Get, which reads the file at
 * first use and again when the folder has changed. A setter that alters something marks the store
 * changed and gives the whole text to Files::WriteSoon; Save writes it at once if the mark stands.
 */
#include "platform/base/Preferences.h"

#include <charconv>
#include <cmath>
#include <map>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

struct Preferences::Values {
  std::string folder;                                     // where they were read
  std::map<std::string, std::string, std::less<>> byKey;  // as they stand in the file
  bool isChanged = false;                                 // since the last `Save`

  std::string Text() const {
    std::string text;
    for (const auto& [key, json] : byKey)
      text += (text.empty() ? "{\n" : ",\n") + JsonText(key) + ": " + json;
    return text.empty() ? "{}" : text + "\n}\n";
  }
};

// What the kinds of JSON values begin with.
static constexpr std::string_view truth = "tf", number = "-0123456789", text = "\"";

Preferences& Preferences::Game() {
  static Preferences store("preferences.json");
  return store;
}
Preferences& Preferences::Plain() {
  static Preferences store("plain-preferences.json");
  return store;
}

// The reference holds only until the folder changes: the next call then replaces the old values
// with what the new folder's file says, or with none if it can't be read.
Preferences::Values& Preferences::Get() {
  if (values && values->folder == Files::Folder()) return *values;
  values = std::make_shared<Values>();
  values->folder = Files::Folder();
  std::string bytes;
  if (!Files::Read(file, bytes)) return *values;
  const JsonValue json = JsonValue::Parse(bytes);
  if (!json) LogError(std::string(file) + " can't be read: all settings are lost");
  for (int i = 0; i < json.Count(); ++i) {
    const JsonValue value = json[i];
    // Texts get their quotes back, so that the first character tells their kind again and an empty
    // text, now two quotes, passes the check below.
    std::string kept = value.IsText() ? JsonText(value.Text()) : value.Text();
    if (!kept.empty()) values->byKey[json.KeyAt(i)] = std::move(kept);
  }
  return *values;
}

// Gives the JSON as it stands, a text still in its quotes; so an empty result can only mean absent
// or of another kind.
std::string Preferences::Find(std::string_view key, std::string_view kind) {
  const auto& byKey = Get().byKey;
  const auto found = byKey.find(key);
  const bool isFitting = found != byKey.end() && kind.find(found->second[0]) != std::string_view::npos;
  return isFitting ? found->second : "";
}

void Preferences::Set(std::string_view key, std::string json) {
  // A new key starts as an empty string, which no JSON value equals, so even a first false or 0
  // counts as a change.
  std::string& present = Get().byKey[std::string(key)];
  if (present == json) return;
  present = std::move(json);
  Changed();
}

void Preferences::Changed() {
  Get().isChanged = true;
  Files::WriteSoon(file, Get().Text());
}

bool Preferences::Has(std::string_view key) { return Get().byKey.contains(key); }

bool Preferences::GetBool(std::string_view key, bool otherwise) {
  const std::string json = Find(key, truth);
  return json.empty() ? otherwise : json == "true";
}
int Preferences::GetInt(std::string_view key, int otherwise) {
  const std::string json = Find(key, number);
  return json.empty() ? otherwise : JsonValue::Parse(json).Int();
}
float Preferences::GetFloat(std::string_view key, float otherwise) {
  const std::string json = Find(key, number);
  std::from_chars(json.data(), json.data() + json.size(), otherwise);  // leaves it when there is nothing
  return otherwise;
}
std::string Preferences::GetString(std::string_view key, std::string otherwise) {
  const std::string json = Find(key, text);
  return json.empty() ? otherwise : JsonValue::Parse(json).Text();
}

void Preferences::SetBool(std::string_view key, bool value) { Set(key, value ? "true" : "false"); }
void Preferences::SetInt(std::string_view key, int value) { Set(key, std::to_string(value)); }
void Preferences::SetFloat(std::string_view key, float value) {
  char digits[32];
  // The shortest digits that read back as the same float: 0.1 stays 0.1. Infinity and NaN have no
  // form in JSON and become 0.
  Set(key, {digits, std::to_chars(digits, digits + sizeof digits, std::isfinite(value) ? value : 0).ptr});
}
void Preferences::SetString(std::string_view key, std::string value) { Set(key, JsonText(value)); }

void Preferences::Delete(std::string_view key) {
  if (!Has(key)) return;
  Get().byKey.erase(Get().byKey.find(key));
  Changed();
}
void Preferences::DeleteAll() {
  Get().byKey.clear();
  Changed();
}

void Preferences::Save() {
  if (std::exchange(Get().isChanged, false)) Files::Write(file, Get().Text());
}

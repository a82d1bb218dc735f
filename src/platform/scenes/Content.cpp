/*
 * Turns the XML files of templates and scenes into plans, which are flat lists of objects,
 * components and field values, and reads single records in the same way. Files are parsed in place
 * and kept in one library that the sources point into; a plan is made when first asked for and
 * then kept. PlanReader builds a tree of drafts, putting templates in where they are used, then
 * numbers it, and only then reads the fields, because a reference may name an object that comes
 * later. What is wrong in a file is logged and collected, and reading goes on.
 */
#include "platform/scenes/Content.h"

#include <algorithm>
#include <charconv>
#include <deque>
#include <filesystem>
#include <map>
#include <optional>
#include <pugixml.hpp>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/drawing/Pictures.h"
#include "platform/objects/Component.h"
#include "platform/scenes/ContentPlan.h"
#include "platform/text/FontName.h"
#include "platform/text/Fonts.h"

namespace {

// ---------------------------------------------------------------- files

struct File {
  // A File must stay where it is, and its text unchanged, once it is parsed; Library holds each
  // one behind a pointer.
  std::string path, text;  // parsed in place: the names in `document` lie in `text`
  std::vector<size_t> lineStarts;
  pugi::xml_document document;
};

struct Source {  // a template or a scene as it stands in its file
  const File* file = nullptr;
  pugi::xml_node node;
  // Empty until WorkedOut makes it, and again when AddScene replaces the scene.
  std::unique_ptr<ContentPlan> plan;
};

// Sources point into `files`, so files are only added one by one and dropped all together.
struct Library {
  std::vector<std::unique_ptr<File>> files;
  // A map leaves its entries where they are, which PlanReader needs: it knows open templates by
  // their address. The std::less<> lets a string_view be looked up as it is.
  std::map<std::string, Source, std::less<>> templates, scenes;
  bool areTemplatesRead = false;
  List<std::string> mistakes;
};

Library& Everything() {
  static Library library;
  return library;
}

// `at`: the name of an element or attribute as the document gives it, or a text between them.
void Complain(const File& file, const char* at, const std::string& what) {
  const size_t offset = size_t(at - file.text.data());
  const auto line = std::upper_bound(file.lineStarts.begin(), file.lineStarts.end(), offset);
  const std::string mistake =
      "content/" + file.path + ":" + std::to_string(line - file.lineStarts.begin()) + ": " + what;
  Everything().mistakes.Add(mistake);
  LogError(mistake);
}

std::string Quoted(std::string_view word) { return "'" + std::string(word) + "'"; }

const File* Parse(const std::string& path, std::string text) {
  Library& library = Everything();
  // The File gets its final place before the parsing, since the nodes will point into its buffer.
  library.files.push_back(std::make_unique<File>());
  File& file = *library.files.back();
  file.path = path;
  file.text = std::move(text);
  // Collected before the parsing, which writes into the buffer and can overwrite line breaks. Two
  // lines "ab" and "cd" start at 0 and 3.
  file.lineStarts.push_back(0);
  for (size_t i = 0; i < file.text.size(); ++i)
    if (file.text[i] == '\n') file.lineStarts.push_back(i + 1);
  const pugi::xml_parse_result result = file.document.load_buffer_inplace(file.text.data(), file.text.size());
  if (result) return &file;
  Complain(file, file.text.data() + result.offset, std::string("is no XML: ") + result.description());
  return nullptr;
}

// Whether an element is the one expected here, with no attributes but these.
bool IsKnown(const File& file, const pugi::xml_node& node, std::string_view expected,
             const List<std::string_view>& attributes) {
  if (expected != node.name())
    return Complain(file, node.name(),
                    "expected <" + std::string(expected) + ">, found " + Quoted(node.name())),
           false;
  for (const pugi::xml_attribute attribute : node.attributes())
    if (!attributes.Contains(attribute.name()))
      Complain(file, attribute.name(),
               "<" + std::string(expected) + "> has no attribute " + Quoted(attribute.name()));
  // Unknown attributes are reported, but the element is read all the same; only a wrong name
  // refuses it.
  return true;
}

// The first template of a name stays and a second one is reported, so the order of the files
// matters. No plan is made here, so a template can use one from a file that is read later.
void AddTemplates(const File& file) {
  const pugi::xml_node root = file.document.document_element();
  if (!IsKnown(file, root, "templates", {})) return;
  for (const pugi::xml_node node : root.children()) {
    const std::string name = node.attribute("name").value();
    if (std::string_view(node.name()) != "object" && std::string_view(node.name()) != "use")
      Complain(file, node.name(), "a template is an <object>, not " + Quoted(node.name()));
    else if (name.empty())
      Complain(file, node.name(), "a template needs a name");
    else if (const auto [at, isNew] = Everything().templates.try_emplace(name); isNew)
      at->second.file = &file, at->second.node = node;
    else
      Complain(file, node.name(),
               "the template " + Quoted(name) + " is in " + at->second.file->path + " too");
  }
}

void AddScene(const File& file) {
  const pugi::xml_node root = file.document.document_element();
  if (!IsKnown(file, root, "scene", {})) return;
  // The name is that of the file without folders and ending: scenes/menu/Start.xml is the scene
  // Start.
  Source& scene = Everything().scenes[std::filesystem::path(file.path).stem().string()];
  // A scene added again takes the place of the old one and destroys its plan, so a pointer from
  // FindScene must not be kept over this.
  scene.file = &file, scene.node = root, scene.plan = nullptr;
}

void ReadFolder(const char* folder, void (*add)(const File&)) {
  const std::filesystem::path root = Assets::Folder();
  std::vector<std::string> paths;
  std::error_code none;  // a missing folder is an empty one
  for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder, none))
    if (entry.path().extension() == ".xml") paths.push_back(entry.path().lexically_relative(root).string());
  // A directory is walked in no set order. Sorting settles the order of the complaints and which
  // of two templates with the same name stays.
  std::sort(paths.begin(), paths.end());
  for (const std::string& path : paths)
    if (const File* file = Parse(path, Assets::Read(path))) add(*file);
}

List<const char*>& TemplateFolders() {
  // Made at the first call, so it is there even for a Folder constructed during static
  // initialization.
  static List<const char*> folders{"templates"};
  return folders;
}

Library& WithTemplates() {
  // The flag is set before the reading, so it can't start a second time from within. Forget clears
  // it, and the next call reads the folders again.
  if (!std::exchange(Everything().areTemplatesRead, true))
    for (const char* folder : TemplateFolders()) ReadFolder(folder, AddTemplates);
  return Everything();
}

// ---------------------------------------------------------------- types

// One of each kind of component that was described; never on the stage, only asked what it is.
Component* SampleOf(std::string_view typeName) {
  // Kept apart from Library, so Forget leaves the samples alone; never destroyed, so no component
  // is torn down at exit.
  static auto& samples = *new std::map<const FieldTable*, Held<Component>>;
  const FieldTable* const type = FindType(typeName);
  if (!type || !type->create) return nullptr;
  const auto [at, isNew] = samples.try_emplace(type);
  // A type that is no component leaves an empty entry: it is not created again, and the caller
  // gets null each time.
  if (isNew) {
    const Held<Kept> made(type->create());
    at->second = dynamic_cast<Component*>(made.Get());
  }
  return at->second.Get();
}

std::string FieldNames(const FieldTable& type) {
  // Names of the base types come first: a base with "a" and a type with "b" give "a, b".
  std::string names = type.base ? FieldNames(*type.base) : "";
  for (const FieldInfo& field : type.fields) names += (names.empty() ? "" : ", ") + field.name;
  return names;
}

std::vector<std::string_view> Words(std::string_view text) {
  constexpr std::string_view space = " \t\r\n";
  // These are views into `text`, which has to outlive them.
  std::vector<std::string_view> words;
  while (true) {
    const size_t from = text.find_first_not_of(space);
    if (from == text.npos) return words;
    text.remove_prefix(from);
    // After the last word no space is found, and npos is cut down to what is left. The text " 3  4
    // " gives "3" and "4"; spaces alone give no words.
    const size_t length = std::min(text.find_first_of(space), text.size());
    words.push_back(text.substr(0, length));
    text.remove_prefix(length);
  }
}

template <class T>
std::optional<T> Number(std::string_view text) {
  T number{};
  const char* const end = text.data() + text.size();
  const auto [at, error] = std::from_chars(text.data(), end, number);
  // The whole text has to be the number: "12px" stops at the p and gives nothing, and so does a
  // value outside the range of T.
  return error == std::errc() && at == end ? std::optional(number) : std::nullopt;
}

// False when there are neither `few` nor `many`, or something that is no number.
bool Numbers(std::string_view text, size_t few, size_t many, std::vector<float>& numbers) {
  numbers.clear();
  for (const std::string_view word : Words(text)) {
    const std::optional<float> number = Number<float>(word);
    if (!number) return false;
    numbers.push_back(*number);
  }
  // Two exact counts, not a range: with 1 and 3, "2" and "2 2 2" pass but "2 2" fails.
  return numbers.size() == few || numbers.size() == many;
}

// ---------------------------------------------------------------- one plan

struct DraftPart {
  const FieldTable* type;
  Component* sample;
  // Set by Flatten; until then nothing may refer to the part by number.
  int number = -1;
};

struct Draft {  // an object while its plan is made
  ContentPlan::Object plan;
  // Behind pointers, since scopes and tasks keep the addresses of drafts and parts while these
  // lists grow.
  std::vector<std::unique_ptr<Draft>> children;
  std::vector<std::unique_ptr<DraftPart>> parts;
  int number = -1;

  Draft* FindBelow(std::string_view path) {  // "frame/title": a title anywhere below the first frame
    const size_t slash = path.find('/');
    for (const auto& child : children) {
      // Each child is tried, then searched to the bottom, before its next sibling. Once the first
      // step of the path has matched, the rest is looked for below that object alone.
      Draft* const found =
          child->plan.name == path.substr(0, slash) ? child.get() : child->FindBelow(path.substr(0, slash));
      if (found) return slash == path.npos ? found : found->FindBelow(path.substr(slash + 1));
    }
    return nullptr;
  }
  DraftPart* Find(const FieldTable* type) {
    // Takes the first part of exactly this type, while ReadReference lets type.fits decide.
    for (const auto& part : parts)
      if (part->type == type) return part.get();
    return nullptr;
  }
};

struct Scope {  // what "#name" can mean: objects written in one template or scene, else brought along
  const File* file;
  // Lists of pairs, not maps, because a name can stand for several objects and ReadReference has
  // to count them.
  std::vector<std::pair<std::string, Draft*>> ids = {}, names = {}, brought = {};
};

// Good for one plan only: Read moves the plan out and leaves its scopes and tasks behind, so each
// plan gets a new reader.
class PlanReader {
 public:
  std::unique_ptr<ContentPlan> Read(const Source& source, bool isScene) {
    Scope& scope = scopes.emplace_back(Scope{source.file});
    // The source itself counts as open, so a template that uses itself, directly or through
    // others, is caught when it comes up again.
    open.push_back(&source);
    // The drafts have to live until the last task is done, as scopes and tasks hold plain pointers
    // to them and their parts.
    std::vector<std::unique_ptr<Draft>> roots;
    if (isScene) {
      for (const pugi::xml_node node : source.node.children())
        if (auto root = ReadObject(node, scope)) roots.push_back(std::move(root));
    } else if (auto root = ReadObject(source.node, scope)) {
      roots.push_back(std::move(root));
    }
    // Every object and component gets its number here, before any field is read, so references can
    // point forward as well as back.
    for (const auto& root : roots) Flatten(*root, -1);
    // Tasks run in the order in which they were found. A template's components come before the
    // changes made by its user, whose values then replace the template's. Names are looked up in
    // the scope where the task was written.
    for (const Work& task : work) {
      ContentPlan::Part& part = plan->parts[size_t(task.part->number)];
      if (const pugi::xml_attribute enabled = task.node.attribute("enabled"))
        part.isEnabled = ReadBool(enabled, *task.scope->file);
      // A change also names its target, and those attributes are no fields.
      const bool isChange = std::string_view(task.node.name()) == "set";
      ReadFields(task.node, *part.type, *task.scope, part.settings,
                 isChange ? List<std::string_view>{"enabled", "object", "component"}
                          : List<std::string_view>{"enabled"});
    }
    return std::move(plan);
  }

  ContentPlan::RecordPlan ReadRecord(const File& file, const FieldTable& type) {
    ContentPlan::RecordPlan record{&type, {}};
    // This scope has no objects, so in a record file only an empty reference can be read. The name
    // of the root element is not checked.
    ReadFields(file.document.document_element(), type, Scope{&file}, record.settings, {});
    return record;
  }

 private:
  using Kind = TypeInfo::Kind;
  struct Work {  // a component whose fields are set when all that they can refer to is known
    pugi::xml_node node;
    const DraftPart* part;
    const Scope* scope;
  };
  std::unique_ptr<ContentPlan> plan = std::make_unique<ContentPlan>();
  // A deque, because references to scopes are held while nested templates add more, and adding at
  // its end moves none of them.
  std::deque<Scope> scopes;
  std::vector<Work> work;
  std::vector<const Source*> open;  // templates being put in: none can hold itself

  // ---- objects

  std::unique_ptr<Draft> ReadObject(const pugi::xml_node& node, Scope& scope) {
    const std::string_view kind = node.name();
    std::unique_ptr<Draft> draft;
    if (kind == "object") {
      draft = std::make_unique<Draft>();
    } else if (kind == "use") {
      draft = ReadTemplate(node, scope);
    } else {
      // Text between elements has no name, so the complaint shows the text itself.
      const char* const found = kind.empty() ? node.value() : node.name();
      Complain(*scope.file, found, "expected <object> or <use>, found " + Quoted(found));
    }
    if (!draft) return nullptr;
    // For a use, the draft already holds what the template says. Its own attributes are laid over
    // that, and its contents are added after the template's.
    ReadAttributes(node, draft->plan, *scope.file);
    ReadInside(node, *draft, scope, kind == "use");
    if (const pugi::xml_attribute id = node.attribute("id")) scope.ids.emplace_back(id.value(), draft.get());
    // Entered under the final name: a use that gives a name is known by that one, not by the
    // template's.
    scope.names.emplace_back(draft->plan.name, draft.get());
    return draft;
  }

  std::unique_ptr<Draft> ReadTemplate(const pugi::xml_node& node, Scope& scope) {
    const pugi::xml_attribute name = node.attribute("template");
    const auto found = WithTemplates().templates.find(std::string_view(name.value()));
    if (found == Everything().templates.end()) {
      Complain(*scope.file, name ? name.name() : node.name(), "there is no template " + Quoted(name.value()));
      return nullptr;
    }
    const Source& source = found->second;
    // `open` is the chain being read at this moment, so using a template twice side by side is
    // fine and only a loop is refused.
    if (std::find(open.begin(), open.end(), &source) != open.end()) {
      Complain(*scope.file, name.name(), "the template " + Quoted(name.value()) + " holds itself");
      return nullptr;
    }
    open.push_back(&source);
    Scope& inner = scopes.emplace_back(Scope{source.file});
    // The elements are read anew for each use, into a scope of their own, so a change through one
    // use leaves the others alone.
    auto draft = ReadObject(source.node, inner);
    open.pop_back();
    // Names from inside, and those that inner templates brought, can be referred to outside; ids
    // can't. The root is left out, as the caller enters it under its final name.
    for (const auto* list : {&inner.names, &inner.brought})
      for (const auto& named : *list)
        if (named.second != draft.get()) scope.brought.push_back(named);
    return draft;
  }

  // What stands inside an object. In what a template brought along, <set> changes things below.
  void ReadInside(const pugi::xml_node& node, Draft& draft, Scope& scope, bool isFromTemplate) {
    // A capital first letter means a component, and the rest is taken for an object. A set element
    // in a plain object therefore ends in ReadObject's complaint.
    for (const pugi::xml_node child : node.children()) {
      const std::string_view name = child.name();
      if (name == "set" && isFromTemplate)
        ReadChange(child, draft, scope);
      else if (!name.empty() && name[0] >= 'A' && name[0] <= 'Z')
        AddPart(child, draft, scope);
      else if (auto inner = ReadObject(child, scope))
        draft.children.push_back(std::move(inner));
    }
  }

  void AddPart(const pugi::xml_node& node, Draft& draft, const Scope& scope) {
    Component* const sample = SampleOf(node.name());
    if (!sample) return Complain(*scope.file, node.name(), "there is no component " + Quoted(node.name()));
    draft.parts.push_back(std::make_unique<DraftPart>(DraftPart{&sample->Fields(), sample}));
    // Only noted here, as the fields have to wait for the numbers.
    work.push_back({node, draft.parts.back().get(), &scope});
  }

  void ReadChange(const pugi::xml_node& node, Draft& used, Scope& scope) {
    const pugi::xml_attribute path = node.attribute("object"), component = node.attribute("component");
    // Without a path, the change is for the used object itself.
    Draft* const target = path ? used.FindBelow(path.value()) : &used;
    if (!target)
      return Complain(*scope.file, path.name(),
                      "there is no object " + Quoted(path.value()) + " below " + Quoted(used.plan.name));
    // Without a component, the object is changed. Its contents are read like those of a use, so
    // changes can be nested and new children and components added.
    if (!component) {
      ReadAttributes(node, target->plan, *scope.file);
      return ReadInside(node, *target, scope, true);
    }
    // The component has to be there already, from the template or from an element read earlier.
    const DraftPart* const part = target->Find(FindType(component.value()));
    if (!part)
      return Complain(*scope.file, component.name(),
                      Quoted(target->plan.name) + " has no component " + Quoted(component.value()));
    // A second task for the same part: its settings join those of the first, and in FindSetting
    // the later value wins.
    work.push_back({node, part, &scope});
  }

  static bool ReadBool(const pugi::xml_attribute& attribute, const File& file) {
    const std::string_view value = attribute.value();
    // Any other text is reported and counts as false.
    if (value != "true" && value != "false")
      Complain(file, attribute.name(), Quoted(value) + " is neither true nor false");
    return value == "true";
  }

  static void ReadAttributes(const pugi::xml_node& node, ContentPlan::Object& object, const File& file) {
    using Object = ContentPlan::Object;
    using Values = const std::vector<float>&;
    // The attributes made of numbers, each with the two counts that Numbers accepts. An attribute
    // that is absent changes nothing, so an object from a template keeps its value.
    static const struct {
      const char* name;
      size_t few, many;
      void (*set)(Object&, Values);
    } known[] = {
        {"position", 2, 3,
         [](Object& o, Values v) {
           o.place = {v[0], v[1], v.size() > 2 ? v[2] : 0};
           o.isAnchored = false;
         }},
        {"anchored", 2, 2,
         [](Object& o, Values v) {
           o.place = {v[0], v[1], 0};
           o.isAnchored = true;
         }},
        {"anchors", 4, 4,
         [](Object& o, Values v) {
           o.anchorMin = {v[0], v[1]}, o.anchorMax = {v[2], v[3]};
           // Anchors "0 0.5 1 0.5" differ in x only, so the width is cleared and the height stays.
           if (v[0] != v[2]) o.sizeDelta.x = 0;  // stretched: as large as the space, unless a size says more
           if (v[1] != v[3]) o.sizeDelta.y = 0;
         }},
        {"size", 2, 2,
         [](Object& o, Values v) {
           o.sizeDelta = {v[0], v[1]};
         }},
        {"sizeDelta", 2, 2,
         [](Object& o, Values v) {
           o.sizeDelta = {v[0], v[1]};
         }},
        {"pivot", 2, 2,
         [](Object& o, Values v) {
           o.pivot = {v[0], v[1]};
         }},
        {"angles", 1, 3,
         [](Object& o, Values v) {
           // A single number is the angle about z.
           o.angles = v.size() == 3 ? Vector3(v[0], v[1], v[2]) : Vector3(0, 0, v[0]);
         }},
        {"scale", 1, 3,
         [](Object& o, Values v) {
           o.scale = v.size() == 3 ? Vector3(v[0], v[1], v[2]) : Vector3(v[0], v[0], v[0]);
         }},
    };
    std::vector<float> numbers;
    // If both position and anchored are given, anchored wins, as it stands later in the table.
    for (const auto& attribute : known) {  // in this order: a size counts whatever stands before it
      const pugi::xml_attribute found = node.attribute(attribute.name);
      if (!found) continue;
      if (Numbers(found.value(), attribute.few, attribute.many, numbers))
        attribute.set(object, numbers);
      else
        Complain(file, found.name(), Quoted(found.value()) + " is no " + found.name());
    }
    // Looks at the result of the table above. With anchors "0 0 1 0", the size "0 80" passes,
    // while "200 80" is reported because x is stretched; the value stays in either case.
    if (node.attribute("size") && ((object.anchorMin.x != object.anchorMax.x && object.sizeDelta.x != 0) ||
                                   (object.anchorMin.y != object.anchorMax.y && object.sizeDelta.y != 0)))
      Complain(file, node.attribute("size").name(),
               "the anchors stretch this object: use sizeDelta, not 'size'");

    // Sets the attributes that are no numbers and reports unknown ones. `template` is accepted
    // only on a use, and `object` only on a set.
    for (const pugi::xml_attribute attribute : node.attributes()) {
      const std::string_view name = attribute.name(), value = attribute.value();
      if (name == "name")
        object.name = value;
      else if (name == "tag")
        object.tag = value;
      else if (name == "active")
        object.isSwitchedOn = ReadBool(attribute, file);
      else if (name != "id" && !(name == "template" && std::string_view(node.name()) == "use") &&
               !(name == "object" && std::string_view(node.name()) == "set") &&
               std::none_of(std::begin(known), std::end(known),
                            [&](const auto& a) { return name == a.name; }))
        Complain(file, attribute.name(), "an object has no attribute " + Quoted(name));
    }
  }

  void Flatten(Draft& draft, int parent) {
    // Numbers go down before they go sideways: A with the children B and D, and C in B, gives A 0,
    // B 1, C 2, D 3, with the parents -1, 0, 1, 0.
    draft.number = int(plan->objects.size());
    draft.plan.parent = parent;
    draft.plan.childCount = int(draft.children.size());
    draft.plan.componentCount = int(draft.parts.size());
    // The plan gets a copy, so parent and counts have to be filled in before this.
    plan->objects.push_back(draft.plan);
    // The parts of one object are numbered in one run, before those of its children.
    for (const auto& part : draft.parts) {
      part->number = int(plan->parts.size());
      plan->parts.push_back({part->type, draft.number, true, {}});
    }
    for (const auto& child : draft.children) Flatten(*child, draft.number);
  }

  // ---- fields

  // Attributes, and elements for records: <Shop><offer price="70"/><offer price="275"/></Shop>.
  void ReadFields(const pugi::xml_node& node, const FieldTable& type, const Scope& scope,
                  std::vector<ContentPlan::Setting>& settings, const List<std::string_view>& noFields) {
    for (const pugi::xml_attribute attribute : node.attributes()) {
      const std::string_view name = attribute.name();
      if (noFields.Contains(name)) continue;
      ContentPlan::Setting* const setting = FindSetting(attribute.name(), type, scope, settings);
      if (!setting) continue;
      const std::string problem = ReadValue(*setting->type, attribute.value(), scope, setting->value);
      if (problem.empty()) continue;
      Complain(*scope.file, attribute.name(), std::string(name) + ": " + problem);
      // The slot has been made or overwritten by now, so it is taken out and the field goes
      // without a setting. Erasing moves the later ones, so no pointer from FindSetting may be
      // kept over it.
      settings.erase(settings.begin() + (setting - settings.data()));
    }
    List<std::string_view> begun;  // lists: what a template had in them makes way, what stands here adds up
    for (const pugi::xml_node child : node.children()) {
      ContentPlan::Setting* const setting = FindSetting(child.name(), type, scope, settings);
      if (!setting) continue;
      const bool isList = setting->type->kind == Kind::List;
      const TypeInfo& record = isList ? *setting->type->element : *setting->type;
      // Only records, alone or in a list, can be elements.
      if (record.kind != Kind::Record) {
        Complain(*scope.file, child.name(), Quoted(child.name()) + " is written as an attribute");
        settings.erase(settings.begin() + (setting - settings.data()));
        continue;
      }
      auto read = std::make_shared<ContentPlan::RecordPlan>(ContentPlan::RecordPlan{&record.fields(), {}});
      const size_t place = size_t(setting - settings.data());
      // Records can hold records; each collects settings of its own.
      ReadFields(child, *read->type, scope, read->settings, {});
      if (!isList) {
        settings[place].value = std::move(read);
        continue;
      }
      ContentPlan::Values values;
      // Stored lists are const and shared, so the list so far is copied, lengthened and stored
      // again. Of two offers, the second finds one item and stores two. The first finds no entry
      // in `begun` and starts empty.
      if (begun.Contains(child.name()))
        values = *std::get<std::shared_ptr<const ContentPlan::Values>>(settings[place].value);
      values.items.push_back(std::move(read));
      settings[place].value = std::make_shared<const ContentPlan::Values>(std::move(values));
      begun.Add(child.name());
    }
  }

  // The place where the field's value goes: a later one takes the place of an earlier one.
  static ContentPlan::Setting* FindSetting(const char* name, const FieldTable& type, const Scope& scope,
                                           std::vector<ContentPlan::Setting>& settings) {
    // A type's own fields are searched before those of its bases, so a name used in both means the
    // nearer one.
    for (const FieldTable* table = &type; table; table = table->base) {
      for (const FieldInfo& field : table->fields) {
        if (field.name != name) continue;
        for (ContentPlan::Setting& setting : settings)
          if (setting.start == table->start && setting.offset == field.offset) return &setting;
        // The new setting has no value yet: the caller has to fill it or take it out. The pointer
        // holds only until `settings` next grows or shrinks.
        return &settings.emplace_back(ContentPlan::Setting{field.type, table->start, field.offset, {}});
      }
    }
    Complain(
        *scope.file, name,
        std::string(type.typeName) + " has no field " + Quoted(name) + " (it has " + FieldNames(type) + ")");
    return nullptr;
  }

  // Returns what is wrong with the text, "" when nothing is.
  std::string ReadValue(const TypeInfo& type, std::string_view text, const Scope& scope,
                        ContentPlan::Value& value) {
    if (type.kind == Kind::Object || type.kind == Kind::Component)
      return ReadReference(type, text, scope, value);
    if (type.kind == Kind::List) {
      // The attribute is split at white space, so a text in a list can't contain any. An empty
      // attribute gives an empty list, which clears what a template had. The first wrong word ends
      // the reading.
      ContentPlan::Values values;
      for (const std::string_view word : Words(text))
        if (const std::string wrong = ReadValue(*type.element, word, scope, values.items.emplace_back());
            !wrong.empty())
          return wrong;
      value = std::make_shared<const ContentPlan::Values>(std::move(values));
      return "";
    }
    if (!type.make) return noAttribute;
    // Whoever lets go last gives the memory back through type.drop. `value` shares it from the
    // next line on, so ReadPlain writes into the stored value itself.
    const std::shared_ptr<void> made(type.make(), type.drop);
    value = ContentPlan::Plain{made};
    return ReadPlain(type, text, made.get());
  }

  static constexpr auto noAttribute = "can't be written as an attribute";
  static std::string ReadPlain(const TypeInfo& type, std::string_view text, void* place) {
    // The argument's type decides how the memory is written, so it has to be exactly the field's:
    // a string_view must become a string first.
    const auto set = [place]<class T>(T value) { *static_cast<T*>(place) = std::move(value); };
    // The first argument only carries the type and with it the range: int refuses 2147483648,
    // int64_t takes it.
    const auto number = [&]<class T>(T, const char* what) -> std::string {
      const std::optional<T> read = Number<T>(text);
      if (read) set(*read);
      return read ? "" : Quoted(text) + " is no " + what;
    };
    std::vector<float> numbers;
    switch (type.kind) {
      case Kind::Bool:
        set(text == "true");
        return text == "true" || text == "false" ? "" : Quoted(text) + " is neither true nor false";
      case Kind::Int:
        return number(int(), "whole number");
      case Kind::Long:
        return number(int64_t(), "whole number");
      case Kind::Float:
        return number(float(), "number");
      case Kind::Double:
        return number(double(), "number");
      case Kind::String:
        set(std::string(text));
        return "";
      case Kind::Enum: {
        int named = 0;
        if (!type.names().Find(text, named)) return Quoted(text) + " is none of its names";
        fields::Store(place, named);  // the field is an enumeration
        return "";
      }
      case Kind::Color:
        // An exception from FromHex becomes a problem text here, so one bad colour does not end
        // the reading.
        try {
          set(Color::FromHex(std::string(text).c_str()));
          return "";
        } catch (const std::exception&) {
          return Quoted(text) + " is no colour: #RRGGBB or #RRGGBBAA";
        }
      case Kind::Vector2:
        if (!Numbers(text, 2, 2, numbers)) return Quoted(text) + " is not two numbers";
        set(Vector2{numbers[0], numbers[1]});
        return "";
      case Kind::Vector3:
        if (!Numbers(text, 3, 3, numbers)) return Quoted(text) + " is not three numbers";
        set(Vector3{numbers[0], numbers[1], numbers[2]});
        return "";
      case Kind::Sprite: {
        const Sprite sprite = Sprite::Load(text);
        set(sprite);
        // An empty text is no mistake, here and for atlas, font and template below.
        return sprite || text.empty() ? "" : "there is no picture " + Quoted(text);
      }
      case Kind::Atlas:
        set(Atlas(std::string(text)));
        return text.empty() || Pictures::HasAtlas(text) ? "" : "there is no atlas " + Quoted(text);
      case Kind::Font:
        set(FontName(text));
        return text.empty() || Font::Exists(text) ? "" : "there is no font " + Quoted(text);
      case Kind::Template:
        set(Template(std::string(text)));
        return text.empty() || Content::HasTemplate(text) ? "" : "there is no template " + Quoted(text);
      case Kind::Material:
        try {
          set(Material::Load(text));
          return "";
        } catch (const std::exception&) {
          return "there is no material " + Quoted(text);
        }
      default:
        return noAttribute;
    }
  }

  // "#id", or "#name" of the only object of that name, or "#name/path/below"; "" for none.
  static std::string ReadReference(const TypeInfo& type, std::string_view text, const Scope& scope,
                                   ContentPlan::Value& value) {
    // Left as it is for an empty text, which is how a reference to nothing is written.
    ContentPlan::Reference reference;
    if (!text.empty()) {
      if (text[0] != '#') return Quoted(text) + " is no reference: #id";
      const size_t slash = text.find('/');
      // In "#frame/title" the slash is at 6, so five characters from 1 on give "frame"; "title" is
      // then looked for below that object.
      const std::string_view id = text.substr(1, slash == text.npos ? slash : slash - 1);
      Draft* found = nullptr;
      int count = 0;
      // The nearer meaning wins: names are tried only when no id fits, and brought ones only when
      // no name does. Several matches within one list are refused.
      for (const auto* list : {&scope.ids, &scope.names, &scope.brought})
        if (count == 0)
          for (const auto& [name, draft] : *list)
            if (name == id) found = draft, ++count;
      if (count > 1)
        return Quoted(text) + " can mean " + std::to_string(count) +
               " objects: give one an id, or say what it is in";
      if (found && slash != text.npos) found = found->FindBelow(text.substr(slash + 1));
      if (!found) return "there is no object " + Quoted(text);
      reference.object = found->number;
      if (type.kind == Kind::Component) {
        // Of several components that fit, the first in the object's order is taken, so those from
        // a template come before added ones.
        for (const auto& part : found->parts)
          if (reference.component < 0 && type.fits(part->sample)) reference.component = part->number;
        if (reference.component < 0) return Quoted(text) + " has no component that fits";
      }
    }
    value = reference;
    return "";
  }
};

const ContentPlan* WorkedOut(std::map<std::string, Source, std::less<>>& sources, std::string_view name) {
  const auto found = sources.find(name);
  if (found == sources.end()) return nullptr;
  Source& source = found->second;
  // Made once, then the same plan is returned; templates added later don't change it. The map
  // passed in tells whether this is a scene, which may have several roots.
  if (!source.plan) source.plan = PlanReader().Read(source, &sources == &Everything().scenes);
  return source.plan.get();
}

}  // namespace

// Looks for the name and makes no plan, so templates whose fields name each other don't send the
// reader round in circles.
bool Content::HasTemplate(std::string_view name) { return WithTemplates().templates.contains(name); }

// Null if there is no such template. The plan belongs to the library, and the pointer is good
// until Forget.
const ContentPlan* Content::FindTemplate(std::string_view name) {
  return WorkedOut(WithTemplates().templates, name);
}

const ContentPlan* Content::FindScene(std::string_view name) {
  Library& library = Everything();
  const std::string path = "scenes/" + std::string(name) + ".xml";
  // Scenes are read one by one when first asked for, unlike templates. One that is already known,
  // from AddFile for example, is used without looking for a file.
  if (!library.scenes.contains(name) && Assets::Exists(path))
    if (const File* file = Parse(path, Assets::Read(path))) AddScene(*file);
  return WorkedOut(library.scenes, name);
}

Held<Kept> Content::ReadRecord(const std::string& path, const FieldTable& type) {
  const File* file = nullptr;
  // The search runs to the end, so of several files with this path the one added last counts.
  for (const auto& known : Everything().files)
    if (known->path == path) file = known.get();
  if (!file && Assets::Exists(path)) file = Parse(path, Assets::Read(path));
  if (!file) LogError("there is no content/" + path);
  // Without a file the record is made from no settings at all, instead of returning null.
  return ContentPlan::MakeRecord(file ? PlanReader().ReadRecord(*file, type)
                                      : ContentPlan::RecordPlan{&type, {}});
}

List<std::string> Content::FindMistakes() {
  // Scenes that were known before are replaced and their plans destroyed, so no pointer from
  // FindScene may be in use.
  ReadFolder("scenes", AddScene);
  // Fields and references are checked only when a plan is made, so each one is asked for. Plans
  // made earlier are not checked again, but their mistakes are still in the list.
  for (const auto& [name, source] : WithTemplates().templates) FindTemplate(name);
  for (const auto& [name, source] : Everything().scenes) FindScene(name);
  return Everything().mistakes;
}

void Content::AddFile(const std::string& path, std::string text) {
  if (const File* file = Parse(path, std::move(text))) {
    // The start of the path decides. Any other file is just parsed and kept, and ReadRecord finds
    // it by its path.
    if (path.starts_with("templates/")) AddTemplates(*file);
    if (path.starts_with("scenes/")) AddScene(*file);
  }
}

// Files and plans go together, so no plan got from here may be in use. The samples and the list of
// template folders stay.
void Content::Forget() { Everything() = Library(); }

// Only the pointer is kept, so the name has to live on, as a literal does. A folder added after
// the templates were read counts only after Forget.
Content::Folder::Folder(const char* name) { TemplateFolders().Add(name); }

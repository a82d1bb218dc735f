/*
 * Turns the picture tables of a folder into finished SVG texts. Paints are read first, then the
 * tables sorted by name; attributes flow down from a table's root element through its groups to
 * each picture, whose template is then filled with them. Mistakes inside a table are gathered
 * while reading goes on and thrown together at the end, but a table that can't be opened ends the
 * reading at once. Messages count lines in the text parsed last, so one table must be finished
 * before the next is parsed.
 */
#include "Recipes.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <pugixml.hpp>
#include <set>
#include <stdexcept>

namespace {

using Values = std::map<std::string, std::string>;

std::string ReadFile(const std::string& name) {
  std::ifstream in(name, std::ios::binary);
  if (!in) throw std::runtime_error("there is no file " + name);
  return {std::istreambuf_iterator<char>(in), {}};
}

class Reader {
 public:
  explicit Reader(std::string folder) : folder(std::move(folder)) {}

  // First the paints: all tables use them.
  void ReadPaints(const std::string& name) {
    const pugi::xml_document document = Parse(name);
    for (const pugi::xml_node& paint : document.document_element().children("paint")) {
      // A paint may build on another through its own paint attribute, but only on one that stands
      // earlier in the file.
      Values colours = WithAttributes(paint, {});
      colours.erase("name");
      paints[paint.attribute("name").value()] = std::move(colours);
    }
  }

  // The parsed document is a temporary that lives until this whole expression ends, so its nodes
  // stay valid throughout ReadGroup; a node kept any longer would dangle.
  void ReadTable(const std::string& name) { ReadGroup(Parse(name).document_element(), {}); }

  std::vector<Recipe> recipes;
  std::string mistakes;

 private:
  pugi::xml_document Parse(const std::string& name) {
    table = name;
    text = ReadFile(folder + "/" + name);
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) Complain(result.offset, result.description());
    return document;
  }

  // A group hands its attributes down to the pictures and groups in it.
  void ReadGroup(const pugi::xml_node& group, const Values& inherited) {
    const Values values = WithAttributes(group, inherited);
    for (const pugi::xml_node& child : group.children()) {
      const std::string kind = child.name();
      if (kind == "group")
        ReadGroup(child, values);
      else if (kind == "picture")
        ReadPicture(child, WithAttributes(child, values));
      else if (child.type() == pugi::node_element)
        Complain(child.offset_debug(), "<" + kind + "> is neither a group nor a picture");
    }
  }

  // Later writes win: inherited values, then the paint, then the node's own attributes, wherever
  // the paint attribute stands among them. If the group says edge="red", a paint with edge="blue"
  // makes it blue, and edge="green" on the picture itself makes it green.
  Values WithAttributes(const pugi::xml_node& node, Values values) {
    if (const pugi::xml_attribute paint = node.attribute("paint")) {
      const auto known = paints.find(paint.value());
      if (known == paints.end())
        Complain(node.offset_debug(), "there is no paint '" + std::string(paint.value()) + "'");
      else
        for (const auto& [name, colour] : known->second) values[name] = colour;
    }
    for (const pugi::xml_attribute& attribute : node.attributes())
      values[attribute.name()] = attribute.value();
    return values;
  }

  void ReadPicture(const pugi::xml_node& node, Values values) {
    Recipe recipe;
    // The two are joined as they stand, so path="Card/" and name="tier1_1" give Card/tier1_1. An
    // inner group's path replaces the outer one instead of extending it.
    recipe.path = values["path"] + values["name"];
    recipe.place = Place(node.offset_debug());
    try {
      if (!seen.insert(recipe.path).second) throw std::runtime_error("it was there before");
      if (std::sscanf(values["size"].c_str(), "%f %f", &recipe.width, &recipe.height) != 2)
        throw std::runtime_error("size=\"width height\" is missing");
      if (values.count("density")) recipe.density = std::stof(values["density"]);
      float* const border = recipe.border;
      if (values.count("border") && std::sscanf(values["border"].c_str(), "%f %f %f %f", &border[0],
                                                &border[1], &border[2], &border[3]) != 4)
        throw std::runtime_error("border=\"left bottom right top\" needs four numbers");
      // Templates get whole numbers, cut off and not rounded, in place of any width or height
      // attribute: size="120.5 80" fills {width} with 120, while recipe.width stays 120.5.
      values["width"] = std::to_string(int(recipe.width));
      values["height"] = std::to_string(int(recipe.height));
      recipe.svg = Fill(Piece(values["template"]), values);
      recipes.push_back(std::move(recipe));
    } catch (const std::exception& error) {
      Complain(node.offset_debug(), recipe.path + ": " + error.what());
    }
  }

  // Replaces {name}, {name=what it is otherwise} and {width-24} by the picture's values, and {@file} by what
  // stands inside the <svg> of that file; the innermost braces come first, so {@icons/{icon}} works. What
  // {name=...} says holds from there on. A brace with a blank after it belongs to a style sheet.
  std::string Fill(std::string svg, Values values) {
    // Each turn takes the first closing brace and the nearest opening one before it, which is an
    // innermost pair. With icon="star", {@icons/{icon}} becomes {@icons/star}, and the next turn
    // loads that piece.
    for (size_t from = 0, close; (close = svg.find('}', from)) != std::string::npos;) {
      const size_t open = svg.rfind('{', close);
      if (open == std::string::npos) throw std::runtime_error("a } without its {");
      if (svg[open + 1] == ' ') {
        from = close + 1;
        continue;
      }
      const std::string asked = svg.substr(open + 1, close - open - 1);
      const size_t equals = asked.find('='), sign = asked.find_first_of("+-");
      // The whole text before any = is looked up first, so an attribute such as stroke-width is
      // found before its hyphen could be taken for a minus. Only then does {width-24}, with a
      // width of 120, add -24 and give 96.000000.
      const auto found = values.find(asked.substr(0, equals));
      std::string filled;
      if (asked[0] == '@')
        filled = Inside(Piece(asked.substr(1)));
      else if (found != values.end())
        filled = found->second;
      else if (equals != std::string::npos)
        filled = values[asked.substr(0, equals)] = asked.substr(equals + 1);
      else if (sign != std::string::npos && values.count(asked.substr(0, sign)))
        filled = std::to_string(std::stof(values.at(asked.substr(0, sign))) + std::stof(asked.substr(sign)));
      else
        throw std::runtime_error("it needs a value for '" + asked + "'");
      svg.replace(open, close + 1 - open, filled);
      // Going on from the start of the inserted text lets placeholders inside a value or a piece
      // be filled too.
      from = open;
    }
    return svg;
  }

  // Keeps the unfilled text for later pictures. A failed read leaves an empty entry, so the next
  // picture that asks for the piece tries again and gets its own complaint.
  const std::string& Piece(const std::string& name) {
    std::string& piece = pieces[name];
    if (piece.empty()) piece = ReadFile(folder + "/" + name + ".svg");
    return piece;
  }

  static std::string Inside(const std::string& svg) {
    const size_t start = svg.find('>', svg.find("<svg")), end = svg.rfind("</svg>");
    if (start == std::string::npos || end == std::string::npos || end < start)
      throw std::runtime_error("a piece that is no <svg>");
    return svg.substr(start + 1, end - start - 1);
  }

  std::string Place(ptrdiff_t offset) const {
    const auto end = text.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(text.size()));
    return table + ":" + std::to_string(std::count(text.begin(), end, '\n') + 1);
  }
  void Complain(ptrdiff_t offset, const std::string& what) {
    mistakes += folder + "/" + Place(offset) + ": " + what + "\n";
  }

  std::string folder, table, text;
  std::map<std::string, std::string> pieces;
  std::map<std::string, Values> paints;
  std::set<std::string> seen;
};

}  // namespace

std::vector<Recipe> ReadRecipes(const std::string& folder) {
  Reader reader(folder);
  std::set<std::string> tables;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.path().extension() == ".xml") tables.insert(entry.path().filename());
  reader.ReadPaints("paints.xml");
  tables.erase("paints.xml");
  for (const std::string& table : tables) reader.ReadTable(table);
  if (!reader.mistakes.empty()) throw std::runtime_error(reader.mistakes);
  return std::move(reader.recipes);
}

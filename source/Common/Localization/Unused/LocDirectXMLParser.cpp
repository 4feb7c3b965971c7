/*
 * Turns an XML export of texts into two dictionaries, one for the wanted language and one for the
 * fallback. Parse reads the XML into a property tree, ReadEntries walks down to each String
 * element, and ReadEntry gathers the key and the texts below it. A String with a key adds to just
 * one dictionary, so a caller has to look in both.
 */
#include "source/Common/Localization/Unused/LocDirectXMLParser.h"

#include <boost/property_tree/xml_parser.hpp>
#include <sstream>

#include "engine/core/Error.h"

namespace Quib {

using Node = boost::property_tree::ptree;

namespace {
struct Entry {
  std::string Key, DefaultText, Text;
};
}  // namespace

// Language attributes are compared without underscores, so "en_US" is searched as "enUS".
static std::string ExportedName(std::string_view language) {  // "enUS"
  std::string name(language);
  std::erase(name, '_');
  return name;
}

// Searches at every depth below a String. A later match overwrites an earlier one.
static void ReadEntry(const Node& node, const std::string& defaultLanguage, const std::string& language, Entry& entry) {
  for (const auto& [name, child] : node) {
    if (name == "identifierName") entry.Key = child.data();
    if (name == "text") {
      std::string textLanguage = child.get("<xmlattr>.language", "");
      if (textLanguage == defaultLanguage) entry.DefaultText = child.data();
      if (textLanguage == language) entry.Text = child.data();
    }
    ReadEntry(child, defaultLanguage, language, entry);
  }
}

static void ReadEntries(const Node& node, const std::string& defaultLanguage, const std::string& language,
                        LocDirectXMLParser::Result& result) {
  for (const auto& [name, child] : node) {
    // Any other element is just a container to descend into. A String is not searched for further
    // Strings, because ReadEntry takes its whole subtree.
    if (name != "String") {
      ReadEntries(child, defaultLanguage, language, result);
      continue;
    }
    Entry entry;
    ReadEntry(child, defaultLanguage, language, entry);
    if (entry.Key.empty()) continue;
    if (!entry.Text.empty()) {
      result.languageDictionary[entry.Key] = entry.Text;
    } else {
      // A String with the key "Buy" and no text in either language gives "Buy" = "Buy".
      result.defaultLanguageDictionary[entry.Key] = entry.DefaultText.empty() ? entry.Key : entry.DefaultText;
    }
  }
}

LocDirectXMLParser::Result LocDirectXMLParser::Parse(std::string_view xml, std::string_view defaultLanguageID,
                                                     std::string_view languageID) {
  Node document;
  std::istringstream stream{std::string(xml)};
  try {
    boost::property_tree::read_xml(stream, document);
  } catch (const boost::property_tree::xml_parser_error& error) {
    throw Engine::FormatError("The translators' export can't be read: " + error.message() + ".");
  }
  Result result;
  ReadEntries(document, ExportedName(defaultLanguageID), ExportedName(languageID), result);
  return result;
}

}  // namespace Quib

#include "source/Battle/DataImport/GlobalVariables.h"

#include <cstdio>

#include "engine/core/Error.h"
#include "source/Battle/DataImport/DataFiles.h"

namespace Quib::Battle {

DESCRIBE(JsonGlobalVadovData, void, Variable, Value);
DESCRIBE(JsonGlobalVadovDataFile, void, GlobalData);

void JsonGlobalVadovDataFileParser::ParseFile(std::string_view json, const IJsonParser& jsonParser,
                                              GlobalVariableMap& map) {
  ParseFile(jsonParser.FromJson<JsonGlobalVadovDataFile>(json), map);
}

void JsonGlobalVadovDataFileParser::ParseFile(const JsonGlobalVadovDataFile& jsonGlobalData, GlobalVariableMap& map) {
  for (const JsonGlobalVadovData& data : jsonGlobalData.GlobalData) {
    auto variable = Engine::EnumValue<EGlobalVadovVariable>(data.Variable, true);
    if (!variable || size_t(*variable) >= map.size()) {
      throw Engine::ArgumentError("There is no global variable '" + data.Variable + "'.", "Variable");
    }
    std::optional<CustomFloat>& value = map[size_t(*variable)];
    CustomFloat read = CustomFloat::Parse(data.Value);
    if (value) {
      std::fprintf(stderr, "[JsonGlobalVadovDataFileParser::ParseFile] Overwriting global variable %s\n",
                   data.Variable.c_str());
    }
    value = read;
  }
}

JsonGlobalVadovDataProvider::JsonGlobalVadovDataProvider(std::string version, const std::string& globalDataFilePath,
                                                         const IJsonParser& jsonParser)
    : _version(std::move(version)) {
  ParseFileAt(globalDataFilePath, [&](const std::string& json) {
    JsonGlobalVadovDataFileParser::ParseFile(json, jsonParser, _globalVariableMap);
  });
}

CustomFloat JsonGlobalVadovDataProvider::GetGlobalVariableValue(EGlobalVadovVariable variable) const {
  size_t place = size_t(variable);
  if (place < _globalVariableMap.size() && _globalVariableMap[place]) return *_globalVariableMap[place];
  std::fprintf(stderr, "Could not find a value for variable '%s', returning 0f.\n", Engine::EnumName(variable).c_str());
  return CustomFloat::Zero;
}

}  // namespace Quib::Battle

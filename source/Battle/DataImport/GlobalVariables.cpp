#include "source/Battle/DataImport/GlobalVariables.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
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
      throw Engine::ArgumentError("Unknown global variable: '" + data.Variable + "'.", "Variable");
    }
    std::optional<CustomFloat>& value = map[size_t(*variable)];
    CustomFloat read = CustomFloat::Parse(data.Value);
    if (value) {
      Engine::Log::Warning("[JsonGlobalVadovDataFileParser::ParseFile] Overwriting global variable " + data.Variable);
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
  Engine::Log::Error("Could not find a value for variable '" + Engine::EnumName(variable) + "', returning 0f.");
  return CustomFloat::Zero;
}

}  // namespace Quib::Battle

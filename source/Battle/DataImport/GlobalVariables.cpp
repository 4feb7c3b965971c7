#include "source/Battle/DataImport/GlobalVariables.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

DESCRIBE(JsonGlobalVadovData, void, Variable, Value);
DESCRIBE(JsonGlobalVadovDataFile, void, GlobalData);

void JsonGlobalVadovDataFileParser::ParseFile(std::string_view json, const IJsonParser& jsonParser,
                                              GlobalVariableMap& map) {
  Engine::NotBuilt("JsonGlobalVadovDataFileParser::ParseFile");
}
void JsonGlobalVadovDataFileParser::ParseFile(const JsonGlobalVadovDataFile& jsonGlobalData, GlobalVariableMap& map) {
  Engine::NotBuilt("JsonGlobalVadovDataFileParser::ParseFile");
}
JsonGlobalVadovDataProvider::JsonGlobalVadovDataProvider(std::string version, const std::string& globalDataFilePath,
                                                         const IJsonParser& jsonParser) {
  Engine::NotBuilt("JsonGlobalVadovDataProvider::JsonGlobalVadovDataProvider");
}
CustomFloat JsonGlobalVadovDataProvider::GetGlobalVariableValue(EGlobalVadovVariable variable) const {
  Engine::NotBuilt("JsonGlobalVadovDataProvider::GetGlobalVariableValue");
}

}  // namespace Quib::Battle

#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/EnumCount.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

using GlobalVariableMap = std::array<std::optional<CustomFloat>, Engine::EnumCount<EGlobalVadovVariable>>;

// The global variables as they stand in "_global_data.json".
struct JsonGlobalVadovData {
  std::string Variable;  // a name of EGlobalVadovVariable, in any letter case
  std::string Value;
  RECORD(JsonGlobalVadovData)
};
struct JsonGlobalVadovDataFile {
  std::vector<JsonGlobalVadovData> GlobalData;
  RECORD(JsonGlobalVadovDataFile)
};

struct JsonGlobalVadovDataFileParser {
  static void ParseFile(std::string_view json, const IJsonParser& jsonParser, GlobalVariableMap& map);
  static void ParseFile(const JsonGlobalVadovDataFile& jsonGlobalData, GlobalVariableMap& map);  // throws ArgumentError
};

class JsonGlobalVadovDataProvider : public IGlobalVadovDataProvider {
 public:
  JsonGlobalVadovDataProvider(std::string version, const std::string& globalDataFilePath,
                              const IJsonParser& jsonParser);  // reads the file at once
  const std::string& Version() const override { return _version; }
  CustomFloat operator[](EGlobalVadovVariable variable) const override { return GetGlobalVariableValue(variable); }
  CustomFloat GetGlobalVariableValue(EGlobalVadovVariable variable) const;  // missing: 0, and an error in the log
  static std::string GetGlobalFileKey() { return "_global_data"; }

 private:
  std::string _version;
  GlobalVariableMap _globalVariableMap;
};

}  // namespace Quib::Battle

#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Error.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/DataImport/SkillRecords.h"
#include "source/Battle/Skills/ISkill.h"

namespace Quib::Battle {

struct JsonSkillNotFoundException : Engine::Error {
  explicit JsonSkillNotFoundException(const std::string& skillId) : Error("Skill not found: '" + skillId + "'") {}
};

// Creates skills from the designers' records. An invalid record becomes a skill that isn't available and contains the
// reason.
struct JsonSkillFileParser {
  static void ParseFile(std::string_view json, const IJsonParser& jsonParser,
                        std::vector<std::shared_ptr<const ISkill>>& skills);
  static void ParseFile(const JsonSkillFile& jsonSkillFile, std::vector<std::shared_ptr<const ISkill>>& skills);
  // Returns null if the record has no id. `group`: the skills of the same file.
  static std::shared_ptr<const ISkill> ParseSkill(const JsonSkillData& jsonSkillData,
                                                  std::span<const JsonSkillData> group = {});
};

}  // namespace Quib::Battle

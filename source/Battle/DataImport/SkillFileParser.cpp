#include "source/Battle/DataImport/SkillFileParser.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/ConditionPhrases.h"
#include "source/Battle/DataImport/EffectPhrases.h"
#include "source/Battle/DataImport/MomentPhrases.h"
#include "source/Battle/DataImport/ValuePhrases.h"
#include "source/Battle/Skills/Trigger.h"

namespace Quib::Battle {

void JsonSkillFileParser::ParseFile(std::string_view json, const IJsonParser& jsonParser,
                                    std::vector<std::shared_ptr<const ISkill>>& skills) {
  ParseFile(jsonParser.FromJson<JsonSkillFile>(json), skills);
}

void JsonSkillFileParser::ParseFile(const JsonSkillFile& jsonSkillFile,
                                    std::vector<std::shared_ptr<const ISkill>>& skills) {
  for (const JsonSkillData& data : jsonSkillFile.SkillList) {
    if (auto skill = ParseSkill(data, jsonSkillFile.SkillList)) {
      skills.push_back(std::move(skill));
    } else {
      Engine::Log::Error("[JsonSkillFileParser::ParseFile] Trying to parse an empty skill file.");
    }
  }
}

static Condition GetCondition(const ConditionData& data) {
  return NewVadovConditionFactory::CreateCondition(data.Condition, data.Subject, data.Parameter);
}

static Trigger GetTrigger(const TriggerData& data) {
  MomentValidator moment = NewVadovMomentFactory::CreateMomentEvaluator(data.Moment.Moment, data.Moment.Subject);
  Condition condition = GetCondition(data.Condition);
  std::vector<std::unique_ptr<const BaseEffect>> effects;
  for (const EffectData& effect : data.EffectList) {
    effects.push_back(NewVadovEffectFactory::CreateEffect(data.Condition.Condition, effect.Effect, effect.Duration,
                                                          effect.Chance, effect.Power, effect.Target, effect.Parameter,
                                                          effect.FeedbackEvent));
  }
  return Trigger(std::move(moment), std::move(condition), std::move(effects));
}

// Only the first trigger can have a toggle condition ("while").
static std::vector<Trigger> GetTriggers(const std::vector<TriggerData>& list) {
  std::vector<Trigger> triggers;
  for (const TriggerData& data : list) {
    bool isToggle = data.Condition.Condition.find("while") != std::string::npos;
    if (isToggle && !triggers.empty()) throw Engine::ArgumentError("Toggle condition not in parent trigger");
    triggers.push_back(GetTrigger(data));
  }
  return triggers;
}

// Whether the skill upgrades one that is itself an upgrade of the skill.
static bool UpgradesItself(const JsonSkillData& skill, std::span<const JsonSkillData> group) {
  const JsonSkillData* earlier = &skill;
  for (size_t step = 0; step < group.size() && !earlier->PrevUpgradeId.empty(); ++step) {
    const auto found = std::ranges::find(group, earlier->PrevUpgradeId, &JsonSkillData::SkillId);
    if (found == group.end()) return false;
    earlier = &*found;
    if (earlier->SkillId == skill.SkillId) return true;
  }
  return false;
}

static int32_t GetTurns(const std::string& text) {
  int32_t turns = 0;
  return ReadInteger(text, turns) ? std::min(turns, INT32_MAX - 1) : 0;  // a fighter's counter starts one higher
}

static std::shared_ptr<const ISkill> GetSkill(const JsonSkillData& data) {
  ESkillType skillType = ParseSkillType(data.SkillType);
  int32_t warmup = GetTurns(data.WarmupTurns), cooldown = GetTurns(data.CooldownTurns);
  std::vector<Trigger> triggers = GetTriggers(data.TriggerList);
  if (data.ToggleCondition.Condition.empty()) {
    return std::make_shared<SkillImpl>(data.SkillId, data.SkillId, data.IconAsset, data.AnimationAsset,
                                       data.PrevUpgradeId, data.NextUpgradeId, warmup, cooldown, data.SkillVersion,
                                       skillType, std::move(triggers));
  }
  return std::make_shared<ToggleSkill>(data.SkillId, data.SkillId, data.IconAsset, data.AnimationAsset,
                                       data.PrevUpgradeId, data.NextUpgradeId, warmup, cooldown, data.SkillVersion,
                                       skillType, GetCondition(data.ToggleCondition), std::move(triggers));
}

std::shared_ptr<const ISkill> JsonSkillFileParser::ParseSkill(const JsonSkillData& jsonSkillData,
                                                              std::span<const JsonSkillData> group) {
  const JsonSkillData& data = jsonSkillData;
  if (data.SkillId.empty()) return nullptr;
  try {
    if (UpgradesItself(data, group))
      throw Engine::FormatError("The skill upgrades itself, directly or through other skills.");
    return GetSkill(data);
  } catch (const std::exception& error) {
    auto skill = std::make_shared<SkillImpl>(data.SkillId, data.SkillId, data.IconAsset, data.AnimationAsset,
                                             data.PrevUpgradeId, data.NextUpgradeId, 0, 0, data.SkillVersion,
                                             ESkillType::Active, std::vector<Trigger>());
    skill->MarkNotAvailable(std::string(error.what()) + "\n-- (exception stack trace) --\n\n--");
    return skill;
  }
}

}  // namespace Quib::Battle

#pragma once

#include <string>
#include <vector>

#include "engine/core/Type.h"

// Skills as the designers write them: short English texts.

namespace Quib::Battle {

struct MomentData {
  std::string Moment, Subject;
  RECORD(MomentData)
};
struct ConditionData {
  std::string Condition, Subject, Parameter;
  RECORD(ConditionData)
};
struct EffectData {
  std::string Effect, Duration, Parameter, Power, Target, Chance, FeedbackEvent;
  RECORD(EffectData)
};
struct TriggerData {
  MomentData Moment;
  ConditionData Condition;
  std::vector<EffectData> EffectList;
  RECORD(TriggerData)
};
struct JsonSkillData {
  std::string SkillId, PrevUpgradeId, NextUpgradeId, AnimationAsset, IconAsset;
  std::string SkillType, CooldownTurns, SkillVersion, WarmupTurns;
  ConditionData ToggleCondition;
  std::vector<TriggerData> TriggerList;
  RECORD(JsonSkillData)
};
struct JsonSkillFile {
  std::vector<JsonSkillData> SkillList;
  RECORD(JsonSkillFile)
};

// The format of the designers' sheet: one row for each skill, with up to four effects.
struct RawJsonSkillData {
  std::string refCharacter, skillId, dependency, nextSkillId, animationAsset, iconAsset, name, description;
  std::string skillVersion, upgradeDescription, type, cooldownTurns, warmupTurns, moment, momentSubject;
  std::string condition, conditionSubject, conditionParameter;
  std::string effect1, e1Duration, e1Parameter, e1Power, e1Target, e1Chance, e1FeedbackEvent;
  std::string effect2, e2Duration, e2Parameter, e2Power, e2Target, e2Chance, e2FeedbackEvent;
  std::string effect3, e3Duration, e3Parameter, e3Power, e3Target, e3Chance, e3FeedbackEvent;
  std::string effect4, e4Duration, e4Parameter, e4Power, e4Target, e4Chance, e4FeedbackEvent;
  std::string relatedToTheGameMode;
  RECORD(RawJsonSkillData)
};
struct RawJsonSkillFile {
  std::vector<RawJsonSkillData> SkillDataList;
  RECORD(RawJsonSkillFile)
};

}  // namespace Quib::Battle

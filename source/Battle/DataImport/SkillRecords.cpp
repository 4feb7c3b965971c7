#include "source/Battle/DataImport/SkillRecords.h"

namespace Quib::Battle {

DESCRIBE(MomentData, void, Moment, Subject);
DESCRIBE(ConditionData, void, Condition, Subject, Parameter);
DESCRIBE(EffectData, void, Effect, Duration, Parameter, Power, Target, Chance, FeedbackEvent);
DESCRIBE(TriggerData, void, Moment, Condition, EffectList);
DESCRIBE(JsonSkillData, void, SkillId, PrevUpgradeId, NextUpgradeId, AnimationAsset, IconAsset, SkillType,
         CooldownTurns, SkillVersion, WarmupTurns, ToggleCondition, TriggerList);
DESCRIBE(JsonSkillFile, void, SkillList);
DESCRIBE(RawJsonSkillData, void, refCharacter, skillId, dependency, nextSkillId, animationAsset, iconAsset, name,
         description, skillVersion, upgradeDescription, type, cooldownTurns, warmupTurns, moment, momentSubject,
         condition, conditionSubject, conditionParameter, effect1, e1Duration, e1Parameter, e1Power, e1Target, e1Chance,
         e1FeedbackEvent, effect2, e2Duration, e2Parameter, e2Power, e2Target, e2Chance, e2FeedbackEvent, effect3,
         e3Duration, e3Parameter, e3Power, e3Target, e3Chance, e3FeedbackEvent, effect4, e4Duration, e4Parameter,
         e4Power, e4Target, e4Chance, e4FeedbackEvent, relatedToTheGameMode);
DESCRIBE(RawJsonSkillFile, void, SkillDataList);

}  // namespace Quib::Battle

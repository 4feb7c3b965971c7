#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

ENUM(EBattleAchievementType, ToonRequirement = 1, Score = 2, Injectable = 4)

struct BattleAchievementOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::BattleAchievementOutcome);
  std::string TitleKey, RibbonImage, RibbonColor;
  std::vector<std::string> RelatedToons;

  BattleAchievementOutcome(std::string titleKey, std::string ribbonImage, std::string ribbonColor,
                           std::vector<std::string> relatedToons, const BaseEffect* effect, VadovCharacter& perpetrator)
      : BaseEffectOutcome(EOutcomeKind::BattleAchievementOutcome, effect, perpetrator, perpetrator),
        TitleKey(std::move(titleKey)),
        RibbonImage(std::move(ribbonImage)),
        RibbonColor(std::move(ribbonColor)),
        RelatedToons(std::move(relatedToons)) {}
};

struct BattleAchievementData {
  EVadovFlowState VadovFlowState;
  VadovContext& Context;
  OutcomeView EvaluatedOutcomes;
  std::vector<BattleAchievementOutcome*>& GeneratedAchievementOutcomes;
};

struct IBattleAchievement {
  virtual ~IBattleAchievement() = default;
  virtual EBattleAchievementType Type() const = 0;
  virtual const std::string& TitleKey() const = 0;
  virtual const std::string& DescriptionKey() const = 0;
  virtual const std::string& Id() const = 0;
  virtual const std::string& RibbonImage() const = 0;
  virtual const std::string& RibbonColor() const = 0;
  virtual bool Achieved() const = 0;
  virtual void Achieve(BattleAchievementData& battleAchievementData) = 0;
  virtual void Reset() = 0;
  virtual std::shared_ptr<IBattleAchievement> Clone() const = 0;  // for one battle
};

class BaseBattleAchievement : public IBattleAchievement {
 public:
  BaseBattleAchievement(std::string id, std::string titleKey, std::string descriptionKey, std::string ribbonImage,
                        std::string ribbonColor, EBattleAchievementType type);
  BaseBattleAchievement(std::string id, EBattleAchievementType type);

  EBattleAchievementType Type() const override { return _type; }
  const std::string& TitleKey() const override { return _titleKey; }
  const std::string& DescriptionKey() const override { return _descriptionKey; }
  const std::string& Id() const override { return _id; }
  const std::string& RibbonImage() const override { return _ribbonImage; }
  const std::string& RibbonColor() const override { return _ribbonColor; }
  bool Achieved() const override { return _achieved; }
  void Achieve(BattleAchievementData&) override {}
  void Reset() override { _achieved = false; }
  std::shared_ptr<IBattleAchievement> Clone() const override { return std::make_shared<BaseBattleAchievement>(*this); }

 protected:
  void Complete(BattleAchievementData& data, std::vector<std::string> relatedToons);

 private:
  EBattleAchievementType _type;
  std::string _titleKey, _descriptionKey, _id, _ribbonImage, _ribbonColor;
  bool _achieved = false;
};

class InjectableBattleAchievement : public BaseBattleAchievement {
 public:
  const std::string InjectableSkill;
  InjectableBattleAchievement(std::string id, std::string titleKey, std::string descriptionKey, std::string ribbonImage,
                              std::string ribbonColor, std::string injectableSkill);
  InjectableBattleAchievement(std::string id, std::string injectableSkill);
  void Achieve(BattleAchievementData& data) override;
  std::shared_ptr<IBattleAchievement> Clone() const override;
};

class ScoreBattleAchievement : public BaseBattleAchievement {
 public:
  int64_t ScoreToBeat;
  ScoreBattleAchievement(std::string id, std::string titleKey, std::string descriptionKey, std::string ribbonImage,
                         std::string ribbonColor, int64_t scoreToBeat);
  ScoreBattleAchievement(std::string id, int64_t scoreToBeat);
  void Achieve(BattleAchievementData& data) override;
  std::shared_ptr<IBattleAchievement> Clone() const override;
};

class ToonRequirementBattleAchievement : public BaseBattleAchievement {
 public:
  bool MustSurvive;
  std::vector<std::string> Toons;
  ToonRequirementBattleAchievement(std::string id, std::string titleKey, std::string descriptionKey,
                                   std::string ribbonImage, std::string ribbonColor, bool mustSurvive,
                                   std::vector<std::string> toons);
  ToonRequirementBattleAchievement(std::string id, bool mustSurvive, std::vector<std::string> toons);
  void Achieve(BattleAchievementData& data) override;
  std::shared_ptr<IBattleAchievement> Clone() const override;
};

// Tracks one battle's achievements, using copies of its own. Each is completed only once.
class BattleAchievementModule {
 public:
  std::unordered_map<std::string, BattleAchievementOutcome*> BattleAchievementsCompletedMap;
  std::vector<std::shared_ptr<IBattleAchievement>> BattleAchievements;
  std::vector<std::string> CompletedAchievementsList;  // ids, in the order of completion

  explicit BattleAchievementModule(const std::vector<std::shared_ptr<IBattleAchievement>>& battleAchievements);
  void ResetAchievements();
  void HandleBattleAchievements(EVadovFlowState vadovFlowState, VadovContext& vadovContext);
};

}  // namespace Quib::Battle

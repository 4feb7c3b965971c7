#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/Skills/Effects.h"
#include "source/Battle/Skills/MomentValidator.h"
#include "source/Battle/Skills/Occasion.h"

namespace Quib::Battle {

// When it fires, whether it does and how often, and what it does. Rules compare triggers by identity.
struct Trigger {
  Battle::MomentValidator MomentValidator;
  Battle::Condition Condition;
  std::vector<std::unique_ptr<const BaseEffect>> Effects;  // null where the data names none

  const Occasions When;

  Trigger(Battle::MomentValidator momentValidator, Battle::Condition condition,
          std::vector<std::unique_ptr<const BaseEffect>> effects);
  std::string ToString() const;
};

// A skill as the data gives it, and base of the skills that fighters have. Held by shared_ptr; whoever wants to keep
// one that an event shows calls shared_from_this().
struct ISkill : std::enable_shared_from_this<ISkill> {
  std::string Id;
  std::string Name;  // for logs; families come from it
  std::string Icon;
  std::string Animation;   // empty: a passive that runs even while its owner is disabled
  std::string Dependency;  // the skill that this one upgrades
  std::string NextSkillId;
  bool Available = false;  // its data could be read
  std::string ExceptionMessage;
  int32_t Warmup = 0;
  int32_t Cooldown = 0;
  std::string SkillVersion;
  bool InjectedSkill = false;
  ESkillType SkillType = ESkillType::None;

  ISkill();  // an empty one, not available
  ISkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
         std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion, ESkillType skillType,
         std::vector<Trigger> triggers);
  ISkill(const ISkill&) = default;  // shares the triggers
  virtual ~ISkill() = default;

  const std::vector<Trigger>& Triggers() const { return _work->Triggers; }
  const Occasions& When() const { return _work->When; }  // for one of its triggers to fire
  void MarkNotAvailable() { Available = false; }
  bool IsRepresentedAsPassive() const;
  static std::shared_ptr<ISkill> EmptySkill() { return std::make_shared<ISkill>(); }
  static bool IsGadgetSkill(const ISkill& skill) { return skill.SkillType == ESkillType::Gadget; }
  std::string ToString() const;

 private:
  struct Work {
    std::vector<Trigger> Triggers;
    Occasions When;
  };
  static std::shared_ptr<const Work> MakeWork(std::vector<Trigger> triggers);

  std::shared_ptr<const Work> _work;
};
using SkillImpl = ISkill;

// On as long as its condition holds; what it gives goes when it switches off.
struct ToggleSkill : ISkill {
  std::shared_ptr<const Battle::Condition> Condition;

  ToggleSkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
              std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion,
              ESkillType skillType, Battle::Condition condition, std::vector<Trigger> triggers);
  ToggleSkill(const ToggleSkill&) = default;
};

}  // namespace Quib::Battle

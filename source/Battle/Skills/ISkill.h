#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/Enumerations.h"
#include "source/Battle/Skills/Occasion.h"

namespace Quib::Battle {

struct Trigger;

// A skill as the data gives it, and base of the skills that fighters have. Those refer to what the data's provider
// holds, which lives as long as the battle: whoever wants to keep a skill that an event shows keeps the event.
struct ISkill {
  const std::string& Id;
  const std::string& Name;  // texts, families and effects on cooldowns go by it
  const std::string& Icon;
  const std::string& Animation;   // empty: a passive that runs even while its owner is disabled
  const std::string& Dependency;  // the skill that this one upgrades
  const std::string& NextSkillId;
  const std::string& SkillVersion;
  const std::string& ExceptionMessage;
  bool Available;  // its data could be read
  const int32_t Warmup;
  const int32_t Cooldown;
  const ESkillType SkillType;
  const bool InjectedSkill;

  ISkill();  // an empty skill, not available
  ISkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
         std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion, ESkillType skillType,
         std::vector<Trigger> triggers);
  virtual ~ISkill() = default;

  const std::vector<Trigger>& Triggers() const { return _data.Triggers; }
  const Occasions& When() const { return _data.When; }  // for one of the skill's triggers to fire
  const std::vector<std::string_view>& CalledSkills() const { return _data.CalledSkills; }  // that it may use or grant
  void MarkNotAvailable(std::string exceptionMessage = "");
  bool IsRepresentedAsPassive() const;
  static std::shared_ptr<ISkill> EmptySkill() { return std::make_shared<ISkill>(); }
  static bool IsGadgetSkill(const ISkill& skill) { return skill.SkillType == ESkillType::Gadget; }
  std::string ToString() const;

 protected:
  ISkill(const ISkill& skill) : ISkill(skill._data) {}  // a fighter's

 private:
  struct Data {
    std::string Id, Name, Icon, Animation, Dependency, NextSkillId, SkillVersion, ExceptionMessage;
    bool Available = false;
    int32_t Warmup = 0, Cooldown = 0;
    ESkillType SkillType = ESkillType::None;
    std::vector<Trigger> Triggers;
    Occasions When;
    std::vector<std::string_view> CalledSkills;
    ~Data();
  };
  explicit ISkill(const Data& data);
  explicit ISkill(std::unique_ptr<Data> data);

  const Data& _data;
  std::unique_ptr<Data> _ownData;  // none: a fighter's
};
using SkillImpl = ISkill;

}  // namespace Quib::Battle

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/Enumerations.h"
#include "source/Battle/Skills/Precondition.h"

namespace Quib::Battle {

struct Trigger;

// A skill from the data, and the base of the fighters' skills. Those refer to objects of the data provider, which live
// as long as the battle. So code that stores a skill from an event must store the event, too.
struct ISkill {
  const std::string& Id;
  const std::string& Name;  // identifies texts, families, and skills for effects on cooldowns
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
  const Preconditions& When() const { return _data.When; }  // when one of the skill's triggers can fire
  const std::vector<std::string_view>& CalledSkills() const { return _data.CalledSkills; }  // that it may use or grant
  void MarkNotAvailable(std::string exceptionMessage = "");
  bool IsRepresentedAsPassive() const;
  static std::shared_ptr<ISkill> EmptySkill() { return std::make_shared<ISkill>(); }
  static bool IsGadgetSkill(const ISkill& skill) { return skill.SkillType == ESkillType::Gadget; }
  std::string ToString() const;

 protected:
  ISkill(const ISkill& skill) : ISkill(skill._data) {}  // for a fighter's skill

 private:
  struct Data {
    std::string Id, Name, Icon, Animation, Dependency, NextSkillId, SkillVersion, ExceptionMessage;
    bool Available = false;
    int32_t Warmup = 0, Cooldown = 0;
    ESkillType SkillType = ESkillType::None;
    std::vector<Trigger> Triggers;
    Preconditions When;
    std::vector<std::string_view> CalledSkills;
    ~Data();
  };
  explicit ISkill(const Data& data);
  explicit ISkill(std::unique_ptr<Data> data);

  const Data& _data;
  std::unique_ptr<Data> _ownData;  // null for a fighter's skill
};
using SkillImpl = ISkill;

}  // namespace Quib::Battle

#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovActionsItemViewModel, ViewModel, SkillId, SkillName, SkillDescription, Skill, BackgroundColor, IsActive,
         IsAvailable, ShowCooldown, Cooldown, CooldownProgress, ShouldDisplayTooltip, IsNemesisSkill, IsGadgetSkill,
         GadgetSkillIconPath, GadgetSkillSetBonusNumber, OnClick, OnHold);

void VadovActionsItemViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  ShouldDisplayTooltip = false;
}

void VadovActionsItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* given = data.As<UISkillAndAttackerInfo>();
  if (!given) return;
  const UISkillInfo& info = given->Skill;
  const Battle::ISkill& skill = *info.Skill;
  SkillId = info.Id;
  Skill = skill.Icon;
  BackgroundColor = info.BgColor;
  IsAvailable = info.IsAvailable;
  IsActive = info.IsAvailable && info.IsActive;
  ShowCooldown = !IsActive && info.CurrentCooldown > 0;
  Cooldown = info.CurrentCooldown;
  CooldownProgress = info.MaxCooldown > 0 ? float(info.CurrentCooldown) / float(info.MaxCooldown) : 0;
  IsNemesisSkill = skill.SkillType == Battle::ESkillType::Nemesis;
  SkillName = GetSkillName(skill.Name, skill.SkillVersion);
  SkillDescription = GetSkillDescription(skill.Name, skill.SkillVersion, given->Character->Stats);
  ShowGadgetSet(skill);
}

void VadovActionsItemViewModel::ShowGadgetSet(const Battle::ISkill& skill) {
  IsGadgetSkill = Battle::ISkill::IsGadgetSkill(skill);
  const auto [set, count] = IsGadgetSkill ? The<GadgetService>()->GetGadgetSetBySkill(skill.Id)
                                          : std::pair<std::shared_ptr<GIGadgetSet>, int32_t>();
  GadgetSkillIconPath = set ? set->GetGadgetSetIconPath(*The<GameItemFacade>()) : "";
  GadgetSkillSetBonusNumber = set ? count : 0;
}

// Refuses a skill that isn't ready. The rules would play it, but then the server may reject the whole battle.
void VadovActionsItemViewModel::OnClick() {
  if (IsActive) Morvent::MessageRouter::RaiseMessage(OnSelectedSkill{SkillId});
}

void VadovActionsItemViewModel::OnHold() { ShouldDisplayTooltip = !ShouldDisplayTooltip; }

}  // namespace Quib

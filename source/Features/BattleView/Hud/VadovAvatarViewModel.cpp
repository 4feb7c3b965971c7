#include "source/Features/BattleView/Hud/VadovAvatarViewModel.h"

#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Hud/ArchetypeIconSetup.h"
#include "source/Features/BattleView/Hud/CharacterHealthBarSetup.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovAvatarViewModel, ViewModel, CharacterIcon, TazoIndex, Stars, Level, CharacterName, HealthText,
         HealthColor, HealthFill, SpeedScale, ShowArchetypeIcon, ArchetypeIcon, Show, GadgetTags, _archetypeIconSetup,
         _hpSetup);
DESCRIBE(VadovAttackerAvatarViewModel, VadovAvatarViewModel);
DESCRIBE(VadovDefenderAvatarViewModel, VadovAvatarViewModel);
DESCRIBE(VadovBossAvatarViewModel, VadovDefenderAvatarViewModel);

void VadovAvatarViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&VadovAvatarViewModel::Appear, &VadovAvatarViewModel::Disappear>(this);
}

void VadovAvatarViewModel::OnShow() {
  ViewModel::OnShow();
  Show = false;
}

void VadovAvatarViewModel::Appear(const ShowAvatarMessage&) {
  if (CanShow()) Show = true;
}

void VadovAvatarViewModel::Disappear(const HideAvatarMessage&) {
  if (!CanHide()) return;
  Show = false;
  ForceRedraw();
}

// ---- The values

static std::vector<std::shared_ptr<const Battle::ISkill>> GadgetSkills(
    const std::vector<Battle::VadovPassiveSkill*>& passives) {
  std::vector<std::shared_ptr<const Battle::ISkill>> skills;
  const auto data = VadovDataProviderFactory::GetFactory();
  for (const Battle::VadovPassiveSkill* skill : passives) {
    if (data && Battle::ISkill::IsGadgetSkill(*skill))
      skills.push_back(data->GetSkillDataProvider()->GetSkill(skill->Id));
  }
  std::ranges::stable_sort(skills,
                           [](const auto& a, const auto& b) { return BattleFacade::CompareSkills(*b, *a) < 0; });
  return skills;
}

void VadovAvatarViewModel::UpdateAvatar(const UIAvatarInfo& info) {
  if (_uniqueId == info.UniqueId) return;
  _uniqueId = info.UniqueId;
  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(info.CharacterId);
  if (!character) return;
  CharacterIcon = character;
  CharacterName = character->Name() + "_name";
  TazoIndex = The<CharacterFacade>()->GetTazoIndex(character->Rarity(), info.Evolution);
  Stars = CharacterFacade::GetStars(info.Quality, info.ActivePromotion, /*promotionOwned=*/0);
  Level = std::to_string(info.Level);
  ShowHealth(info);
  SpeedScale = Engine::Vector3{info.ActionTimer / 100, 1, 1};
  ArchetypeIcon = _archetypeIconSetup->GetIcon(info.Archetype);
  ShowArchetypeIcon = !ArchetypeIcon->empty();
  GadgetTags = GadgetSkills(info.PassiveSkills);
}

void VadovAvatarViewModel::ShowHealth(const UIAvatarInfo& info) {
  const float fill = info.MaxHealth > 0 ? float(info.CurrentHealth) / float(info.MaxHealth) : 0;
  HealthFill = std::clamp(fill, 0.f, 1.f);
  HealthColor = _hpSetup->HealthGradient.At(HealthFill);
  HealthText = std::to_string(info.CurrentHealth) + " / " + std::to_string(info.MaxHealth);
}

// ---- The cards of both sides

void VadovAttackerAvatarViewModel::HandleCreation() {
  VadovAvatarViewModel::HandleCreation();
  ListenWhileShown<&VadovAttackerAvatarViewModel::Update>(this);
}

void VadovAttackerAvatarViewModel::Update(const AttackerAvatarUpdateMessage& message) { UpdateAvatar(message.Info); }

void VadovDefenderAvatarViewModel::HandleCreation() {
  VadovAvatarViewModel::HandleCreation();
  ListenWhileShown<&VadovDefenderAvatarViewModel::Update>(this);
}

bool VadovDefenderAvatarViewModel::CanShow() const {
  const auto root = MaestroSceneObject::Instance();
  return !root || !root->Boss || root->Boss->IsKnockedOut();
}

void VadovDefenderAvatarViewModel::Update(const DefenderAvatarUpdateMessage& message) {
  UIAvatarInfo info = message.Info;
  const auto root = MaestroSceneObject::Instance();
  if (const auto shown = root && root->Stage ? root->Stage->GetShownStrength(info.CharacterId) : nullptr) {
    info.Level = shown->Level();
    info.Quality = shown->Quality();
    info.Evolution = shown->Evolution();
    info.ActivePromotion = shown->ActivePromotionLevel();
  }
  UpdateAvatar(info);
}

void VadovBossAvatarViewModel::HandleCreation() {
  VadovDefenderAvatarViewModel::HandleCreation();
  ListenWhileShown<&VadovBossAvatarViewModel::FollowStage>(this);
}

void VadovBossAvatarViewModel::SetData(const Engine::Any& data) {
  VadovDefenderAvatarViewModel::SetData(data);
  const auto root = MaestroSceneObject::Instance();
  auto* character = data.As<Battle::VadovCharacter>();
  const bool isBoss = character && root && root->Boss && root->Boss->GameItemId() == character->GameItemId();
  _boss = isBoss ? root->Boss : nullptr;
}

void VadovBossAvatarViewModel::OnShow() {
  VadovDefenderAvatarViewModel::OnShow();
  if (_boss) Update({{UIAvatarInfo::Of(*_boss, _boss->ActionTimer().ToFloat())}});
}

void VadovBossAvatarViewModel::OnHide() {
  _boss = nullptr;
  VadovDefenderAvatarViewModel::OnHide();
}

void VadovBossAvatarViewModel::Update(const DefenderAvatarUpdateMessage& message) {
  if (!_boss || message.Info.CharacterId != _boss->GameItemId()) return;
  Show = true;
  ForceRedraw();
  VadovDefenderAvatarViewModel::Update(message);
}

void VadovBossAvatarViewModel::FollowStage(const StageChangeMessage& message) {
  if (_boss) Show = message.Stage == EStage::Stage1;
}

}  // namespace Quib

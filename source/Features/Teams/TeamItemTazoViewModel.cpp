#include "source/Features/Teams/TeamItemTazoViewModel.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Characters/Attributes/GICharacterAttributeData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetToggleMessages.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(TeamItemTazoViewModel, ViewModel, IsLegendary, IsFinalTeam, Unlocked, IsAlive, HealthBarActive, IsComingSoon,
         Level, CharacterGameItem, Stars, TazoIndex, HealthBar, GadgetSetToggleState, ShowGadgetSetIcon,
         ShowMinGadgetLevel, GadgetSetSprite, MinGadgetLevelValue, OnTazoClicked);

TeamTazoCharacterContext::TeamTazoCharacterContext(std::shared_ptr<CharacterDataInfo> character)
    : Character(std::move(character)), CharacterAttributeData(Character ? Character->GetAttributes() : nullptr) {}

template <class T>
static Engine::Ref<T> Resolve() {
  return Glidan::ServiceFactory::Instance().Resolve<T>();
}

void TeamItemTazoViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _data = data;
  _context = _data.As<TeamTazoCharacterContext>();
}

void TeamItemTazoViewModel::OnShow() {
  ViewModel::OnShow();
  if (!_context) return;
  if (const auto* liveOps = dynamic_cast<const LiveOpsTeamTazoCharacterContext*>(_context)) return Show(*liveOps);
  if (const auto* war = dynamic_cast<const AllianceWarsTeamTazoCharacterContext*>(_context)) return Show(*war);
  IsLegendary = IsFinalTeam = IsComingSoon = HealthBarActive = false;
  ShowCharacter();
  if (const auto* restricted = dynamic_cast<const RestrictedTeamTazoCharacterContext*>(_context)) Show(*restricted);
  ShowGadgets();
}

void TeamItemTazoViewModel::HandleDisable() {
  HideGadgets();
  _context = nullptr;
  _data = {};
  ViewModel::HandleDisable();
}

// ---- The character

void TeamItemTazoViewModel::ShowCharacter() {
  if (!_context->Character) return;
  HideGadgets();
  IsAlive = true;
  CharacterGameItem = _context->Character->GameItem;
  Unlocked = _context->Character->Unlocked();
  ShowProgress();
}

void TeamItemTazoViewModel::ShowProgress() {
  const auto& character = _context->CharacterAttributeData;
  if (!character) return;
  Stars =
      CharacterFacade::GetStars(character->Quality(), character->ActivePromotionLevel(), character->PromotionOwned());
  Level = character->Level();
  TazoIndex = Resolve<CharacterFacade>()->GetTazoIndex(*character);
}

// ---- What the team is for

// Legendary characters have a ribbon of their own.
void TeamItemTazoViewModel::Show(const LiveOpsTeamTazoCharacterContext& context) {
  IsLegendary = IsFinalTeam = false;
  IsComingSoon = context.IsComingSoon;
  if (context.IsComingSoon) return;
  if (context.ShowRibbon && context.Character) {
    const bool isLegendary = context.Character->GameItem->Rarity() == ECharacterRarity::Legendary;
    IsLegendary = isLegendary;
    IsFinalTeam = !isLegendary && Resolve<TeamTabsFacade>()->IsCharacterFromFinalTeam(context.Character->GameItemId());
  }
  ShowCharacter();
}

void TeamItemTazoViewModel::Show(const RestrictedTeamTazoCharacterContext& context) {
  if (context.IsBlockedToSelect) Unlocked = false;
  const bool isTower = Resolve<TeamSelectionFacade>()->CurrentTeamSelectionKind() == ETeamSelectionKind::EnduranceTower;
  if (!isTower || !context.CharacterAttributeData) return;
  const auto health = Resolve<EnduranceTowerFacade>()->GetHealthBarState(false, *context.CharacterAttributeData);
  HealthBar = float(health.CurrentPercentageHp) / 100;
  IsAlive = health.IsAlive;
  HealthBarActive = true;
}

void TeamItemTazoViewModel::Show(const AllianceWarsTeamTazoCharacterContext& context) {
  using View = EAllianceWarsNodeTeamViewState;
  HideGadgets();
  Unlocked = context.ViewState == View::Visible;
  IsComingSoon = context.ViewState == View::Hidden;
  CharacterGameItem = context.Character ? context.Character->GameItem : nullptr;
  ShowProgress();
  const auto& defender = context.CharacterAttributeData;
  IsAlive = defender && defender->IsAlive;
  HealthBarActive = defender != nullptr;
  const bool hasHealth = defender && defender->IsAlive && context.ViewState == View::Visible;
  HealthBar = hasHealth ? AllianceWarsFacade::GetCharacterCurrentPercentageHp(*defender, context.DefenseBuffs) : 0.f;
  ShowGadgets();
}

// Why he can't be chosen.
void TeamItemTazoViewModel::OnTazoClicked() {
  if (!dynamic_cast<const RestrictedTeamTazoCharacterContext*>(_context)) return;
  MessageRouter::RaiseMessage(ShowCharacterSelectionTooltipMessage{
      .CharInfo = _context->Character,
      .SelectionInfo = Resolve<TeamSelectionFacade>()->GetCharacterSelectionInfo(_context->Character),
      .Position = Owner().Position()});
}

// ---- What he wears

GadgetSetUIData TeamItemTazoViewModel::GetGadgetSetUIData() const {
  const auto* war = dynamic_cast<const AllianceWarsTeamTazoCharacterContext*>(_context);
  if (war && !war->IsOwner && war->CharacterAttributeData) {
    return GadgetsUIHelper::GetOpponentGadgetSetAndMinGadgetLevel(*war->CharacterAttributeData);
  }
  return GadgetsUIHelper::GetGadgetSetAndMinGadgetLevel(_context->Character->GameItemId());
}

void TeamItemTazoViewModel::ShowGadgets() {
  const Engine::Ref<GadgetService> service = Collaborator();
  if (!service || !service->HasGadgetsFeature() || !_context->Character) return;
  const GadgetSetUIData gadgets = GetGadgetSetUIData();
  ShowGadgetSetIcon = !gadgets.GadgetSetIconPath.empty();
  ShowMinGadgetLevel = gadgets.MinGadgetLevel > 0;
  MinGadgetLevelValue = gadgets.MinGadgetLevel;
  if (!gadgets.GadgetSetIconPath.empty()) {
    _gadgetSetIcon = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        gadgets.GadgetSetIconPath, Engine::Bind<&TeamItemTazoViewModel::OnGadgetSetLoaded>(this));
  }
  MessageRouter::RaiseMessage(LinkBindingToGadgetsTopBarToggleManagerMessage{&GadgetSetToggleState});
  _followsToggle = true;
}

void TeamItemTazoViewModel::OnGadgetSetLoaded(const std::shared_ptr<IAssetHandle>& handle) {
  if (handle != _gadgetSetIcon) return;
  Engine::Ref<Engine::Sprite> sprite;
  SpriteHelper::TryLoadSpriteFromAsset(handle->Asset(), GadgetsUIHelper::GEAR_SPRITE, sprite);
  GadgetSetSprite = sprite;
}

void TeamItemTazoViewModel::HideGadgets() {
  if (std::exchange(_followsToggle, false)) {
    MessageRouter::RaiseMessage(UnlinkBindingToGadgetsTopBarToggleManagerMessage{&GadgetSetToggleState});
  }
  GadgetSetToggleState = ShowMinGadgetLevel = ShowGadgetSetIcon = false;
  if (_gadgetSetIcon) std::exchange(_gadgetSetIcon, nullptr)->Unload();
}

}  // namespace Quib

#include "source/Features/Teams/Slots/TeamItemTazoViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(TeamItemTazoViewModel, ViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity, Power, Stars,
         TazoIndex, SkinModel, GadgetSetToggleState, ShowGadgetSetIcon, ShowMinGadgetLevel, ShowGadgetSlot,
         MinGadgetLevelValue, GadgetSetSprite, IsLegendary, IsFinalTeam, Unlocked, IsAlive, HealthBarActive,
         IsComingSoon, HealthBar, OnTazoClicked);

void TeamItemTazoViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _data = data;
  _context = _data.As<TeamTazoCharacterContext>();
}

void TeamItemTazoViewModel::OnShow() {
  ViewModel::OnShow();
  if (!_context) return;
  if (const auto* liveOps = dynamic_cast<const LiveOpsTeamTazoCharacterContext*>(_context)) return Show(*liveOps);
  if (const auto* defender = dynamic_cast<const DefenderTeamTazoCharacterContext*>(_context)) return Show(*defender);
  IsLegendary = IsFinalTeam = IsComingSoon = HealthBarActive = false;
  ShowMember();
  if (const auto* restricted = dynamic_cast<const RestrictedTeamTazoCharacterContext*>(_context)) Show(*restricted);
  ShowGadgetsOfContext();
}

void TeamItemTazoViewModel::HandleDisable() {
  HideGadgets();
  _context = nullptr;
  _data = {};
  ViewModel::HandleDisable();
}

// ---- The character

void TeamItemTazoViewModel::ShowMember() {
  const auto& character = _context->Character;
  if (!character) return;
  HideGadgets();
  IsAlive = true;
  Unlocked = character->Unlocked();
  ShowCharacter(*character, *_context->CharacterAttributeData);
}

// ---- One function for each kind of context

// Legendary characters have a ribbon of their own.
void TeamItemTazoViewModel::Show(const LiveOpsTeamTazoCharacterContext& context) {
  IsLegendary = IsFinalTeam = false;
  IsComingSoon = context.IsComingSoon;
  if (context.IsComingSoon) return;
  if (context.ShowRibbon && context.Character) {
    const bool isLegendary = context.Character->GameItem->Rarity() == ECharacterRarity::Legendary;
    IsLegendary = isLegendary;
    IsFinalTeam = !isLegendary && The<TeamTabsFacade>()->IsCharacterFromFinalTeam(context.Character->GameItemId());
  }
  ShowMember();
}

void TeamItemTazoViewModel::Show(const RestrictedTeamTazoCharacterContext& context) {
  if (context.IsBlockedToSelect) Unlocked = false;
  const auto health = The<TeamSelectionFacade>()->HealthBarOf(context.CharacterAttributeData, /*isDefender=*/false);
  HealthBarActive = health.has_value();
  if (!health) return;
  HealthBar = health->CurrentPercentageHp / 100;
  IsAlive = health->IsAlive;
}

void TeamItemTazoViewModel::Show(const DefenderTeamTazoCharacterContext& context) {
  HideGadgets();
  Unlocked = context.Unlocked;
  IsComingSoon = context.IsComingSoon;
  const auto& defender = context.CharacterAttributeData;
  if (context.Character && defender) {
    ShowCharacter(*context.Character, *defender);
  } else {
    ShowEmpty();
  }
  IsAlive = defender && defender->IsAlive;
  HealthBarActive = defender != nullptr;
  HealthBar = context.HealthBar;
  ShowGadgetsOfContext();
}

// Shows a tooltip that says why the character can't be chosen.
void TeamItemTazoViewModel::OnTazoClicked() {
  if (!dynamic_cast<const RestrictedTeamTazoCharacterContext*>(_context)) return;
  MessageRouter::RaiseMessage(ShowCharacterSelectionTooltipMessage{
      .CharInfo = _context->Character,
      .SelectionInfo = The<TeamSelectionFacade>()->GetCharacterSelectionInfo(_context->Character),
      .Position = Owner().Position()});
}

// ---- The character's gadgets

void TeamItemTazoViewModel::ShowGadgetsOfContext() {
  if (!_context->Character) return;
  const auto* defender = dynamic_cast<const DefenderTeamTazoCharacterContext*>(_context);
  if (defender && !defender->IsOwner && defender->CharacterAttributeData) {
    ShowGadgets(*defender->CharacterAttributeData);
  } else {
    ShowGadgets(_context->Character->GameItemId(), /*hasSlot=*/_context->Character->Unlocked());
  }
}

}  // namespace Quib

#include "source/Features/Teams/Rules/RestrictionTooltipViewModel.h"

#include "engine/ui/Pointer.h"
#include "source/Common/Components/KeepInside.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(RestrictionTooltipViewModel, ViewModel, DisplayTooltip, Description, Position, TapAndHoldForDetailsTextEnabled,
         _balloon, _area);

void RestrictionTooltipViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&RestrictionTooltipViewModel::Explain>(this);
}
void RestrictionTooltipViewModel::OnShow() {
  ViewModel::OnShow();
  Close();
}
void RestrictionTooltipViewModel::OnHide() {
  Close();
  ViewModel::OnHide();
}
void RestrictionTooltipViewModel::HandleFrame() {
  if (DisplayTooltip && Engine::Input::WentDown()) Close();
}
void RestrictionTooltipViewModel::Close() { DisplayTooltip = TapAndHoldForDetailsTextEnabled = false; }

// ---- Why the character can't be chosen

// Only for states whose text needs at most the character's name.
static std::string_view KeyOf(ECharacterSelectionState state) {
  using enum ECharacterSelectionState;
  switch (state) {
    case BlockedByRules:
      return "character_restriction_speech_bubble_not_meeting_character_requirement";
    case CanUnlock:
      return "character_restriction_speech_bubble_ready_to_activate";
    case Selected:
    case CrateDefender:
      return "character_restriction_speech_bubble_already_selected";
    case IsArenaDefender:
      return "character_restriction_speech_bubble_arena_defense_team";
    case AllianceWarsSelected:
      return "character_restriction_speech_bubble_already_selected_another_node";
    case AllianceWarsDefenderExhausted:
      return "alliance_wars_tooltip_exhausted_defender_character";
    case AllianceWarsAttackerExhausted:
      return "alliance_wars_tooltip_exhausted_attacker_character";
    case ArenaAttackerExhausted:
      return "character_restriction_speech_bubble_already_used_attacker";
    case IdleMissionsUnsourceable:
      return "character_restriction_speech_bubble_toon_unsourceable_idle_missions";
    default:
      return "";
  }
}

static std::string Explanation(const CharacterDataInfo& character, const CharacterSelectionInfo& info) {
  const std::string name = GetLocalizedCharacterName(character.GameItem->Name());
  if (info.State == ECharacterSelectionState::NotUnlocked) {
    return Localized("character_restriction_speech_bubble_not_unlocked",
                     character.PiecesToUnlock() - character.Pieces(), name);
  }
  if (const auto& rule = info.TriggeredRule; rule && info.State == ECharacterSelectionState::BlockedByRules) {
    return Localized("character_restriction_speech_bubble_not_meet_requirement", name,
                     CharacterFacade::GetStars(rule->MinRank, -1, -1).RankDescription(), rule->MinTune, rule->MinLevel,
                     rule->MinPromotion);
  }
  return Localized(KeyOf(info.State), name);
}

void RestrictionTooltipViewModel::Explain(const ShowCharacterSelectionTooltipMessage& message) {
  if (!message.CharInfo || !message.SelectionInfo) return;
  if (message.SelectionInfo->State == ECharacterSelectionState::Available) return;
  Description = Explanation(*message.CharInfo, *message.SelectionInfo);
  Position = message.Position;
  TapAndHoldForDetailsTextEnabled = message.ShowTooltipExtraText;
  DisplayTooltip = true;
  if (!_balloon || !_area) return;
  _balloon->AnchoredPosition.X = 0;
  KeepInside(*_balloon, *_area);
}

}  // namespace Quib
